import { billingStatus } from '@/components/services/billingStatus'

/** The colour of a server's Billing box. One that was suspended, as for an unpaid invoice, is as urgent as one that has expired. */
export const billingColor = (status: string) => (status === 'suspended' ? 'text-bg-danger' : billingStatus(status).color)

const powerColors = new Map([
  ['running', 'success'],
  ['Paused', 'warning'],
  ['suspended', 'warning'],
  ['stopped', 'danger'],
  ['deleted', 'danger'],
  ['shut', 'danger'],
])

/** The colour of what a machine does, in the portal's own words. */
export const powerColor = (state: string) => powerColors.get(state) ?? 'info'
