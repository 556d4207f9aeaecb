/** The colour of the bar that shows how full a disk is. */
export function getDiskClass(percentage: number): string {
  if (percentage <= 80) return 'bg-primary'
  return percentage <= 90 ? 'bg-warning' : 'bg-danger'
}

/** The portal writes sizes as numbers and as texts such as "25 GB". */
export function remainingSpace(total: number | string, used: number | string): string {
  const space = Number.parseFloat(String(total)) - Number.parseFloat(String(used))
  return Number.isNaN(space) ? '' : `${Math.round(space * 100) / 100} GB`
}
