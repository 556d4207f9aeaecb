import type { Shaped } from '@/helpers/portal/fieldsOf'

/** A trigger that notifies an address when an amount reaches its value. */
export const mailAlert = {
  alert_id: '',
  alert_type: '',
  alert_value: '',
  alert_to: '',
  alert_enabled: false,
  alert_created: '',
  alert_updated: '',
}

export type MailAlert = Shaped<typeof mailAlert>
