/** What can become of a sign-up, in the order of the legend. */
export const statuses = {
  default: { name: 'affiliate.signups.default', description: 'affiliate.status.defaultDesc', hue: 'secondary' },
  pending: { name: 'affiliate.signups.pending', description: 'affiliate.status.pendingDesc', hue: 'info' },
  failed: { name: 'affiliate.signups.failed', description: 'affiliate.status.failedDesc', hue: 'danger' },
  locked: { name: 'affiliate.signups.locked', description: 'affiliate.status.lockedDesc', hue: 'danger' },
  rejected: { name: 'affiliate.signups.rejected', description: 'affiliate.status.rejectedDesc', hue: 'danger' },
  paid: { name: 'affiliate.signups.paid', description: 'affiliate.status.paidDesc', hue: 'success' },
}

/** The statuses whose sign-ups the portal lists. */
export const tabs = ['default', 'pending', 'paid', 'failed'] as const
export type Tab = (typeof tabs)[number]

/** The dashboard heads a column in English, the sales report by its message key. */
const first = [
  { english: 'ID', key: 'affiliate.signups.columns.id' },
  { english: 'SID', key: 'affiliate.signups.columns.sid' },
  { english: 'Service', key: 'affiliate.signups.columns.service' },
  { english: 'Signup Date', key: 'affiliate.signups.columns.signupDate' },
  { english: 'Activation Date', key: 'affiliate.signups.columns.activationDate' },
]
const daysActive = { english: 'Days Active', key: 'affiliate.signups.columns.daysActive' }
const status = { english: 'Status', key: 'affiliate.signups.columns.status' }
const paidAmount = { english: 'Paid Amount', key: 'affiliate.signups.columns.paidAmount' }
const paidDate = { english: 'Paid Date', key: 'affiliate.signups.columns.paidDate' }
const reason = { english: 'Reason', key: 'affiliate.signups.columns.reason' }

export const tabColumns = {
  default: [...first, daysActive, status],
  pending: [...first, daysActive, status],
  paid: [...first, paidAmount, paidDate, daysActive, status],
  failed: [...first, status, reason],
}

export const signupDateColumn = 3
