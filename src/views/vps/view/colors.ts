export function billingColor(status: string): string {
  if (status === 'active') return 'text-bg-success'
  return status === 'pending' ? 'text-bg-warning' : 'text-bg-danger'
}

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
