import { anything, fieldsOf, mapOf, reader } from '@/helpers/portal/fieldsOf'

/** A row of a registrant's form. Which rows there are is the portal's choice: registries differ. */
export interface DomainField {
  name: string
  label: string
  /** Only marks the label: the portal does the checking. */
  required: boolean
  /** Markup. */
  tip: string
  /** A text box, the options of a choice, or no control. */
  input: 'text' | { value: string | number; text: string }[] | null
  /** Goes back as it came, unless the customer changes it. */
  value: unknown
}

function inputOf(input: unknown): DomainField['input'] {
  if (input === 'text') return input
  if (!Array.isArray(input) || input[0] !== 'select') return null
  const isList = Array.isArray(input[1])
  return Object.entries(fieldsOf(mapOf(''), input[1])).map(([key, text]) => ({ value: isList ? Number(key) : key, text }))
}

const readMap = reader(mapOf({ label: '', required: false, tip: '', input: anything, value: anything }))

export function readDomainFields(answer: unknown): DomainField[] {
  return Object.entries(readMap(answer)).map(([name, { label, required, tip, input, value }]) => {
    // The portal also writes "nothing" as false.
    const fitsNoBox = input === 'text' && (value === false || (typeof value === 'object' && value !== null))
    return { name, label, required, tip, input: inputOf(input), value: fitsNoBox ? '' : value }
  })
}

export const fieldValues = (fields: DomainField[]) => Object.fromEntries(fields.map(({ name, value }) => [name, value]))
