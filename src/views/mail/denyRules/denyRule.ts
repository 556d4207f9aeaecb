import type { Shaped } from '@/helpers/portal/fieldsOf'

/** Mail that the relay refuses: `data` is the domain, address or prefix that the type speaks of. */
export const denyRule = { id: '', created: '', type: '', data: '' }

export type DenyRule = Shaped<typeof denyRule>

export const typeOptions = [
  { value: 'domain', label: 'Sender Domain', hint: 'example: example.com' },
  { value: 'email', label: 'Sender Email', hint: 'example: sender@example.com' },
  { value: 'startswith', label: 'Sender Email Starts With', hint: 'example: msgid-' },
  { value: 'destination', label: 'Destination Email', hint: 'example: recipient@example.org' },
]

export const getTypeLabel = (type: string) => typeOptions.find(({ value }) => value === type)?.label ?? type
