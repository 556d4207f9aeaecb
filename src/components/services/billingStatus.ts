interface BillingStatus {
  label: string
  /** The colour of the Billing box; none leaves it plain. */
  color: string
}

const over: BillingStatus = { label: 'Expired/Canceled', color: 'text-bg-danger' }

const statuses = new Map<string, BillingStatus>([
  ['active', { label: 'Active', color: 'text-bg-success' }],
  ['pending', { label: 'Pending', color: 'text-bg-warning' }],
  ['expired', over],
  ['canceled', over],
])

/** How the service pages show a service's status; nothing for a status that is still being set up. */
export function billingStatus(status: string): BillingStatus {
  return statuses.get(status) ?? { label: '', color: '' }
}
