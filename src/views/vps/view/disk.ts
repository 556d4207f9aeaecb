import { leadingNumber } from '@/helpers/portal/fieldsOf'

/** The colour of the bar that shows how full a disk is. */
export function getDiskClass(percentage: number): string {
  if (percentage <= 80) return 'bg-primary'
  return percentage <= 90 ? 'bg-warning' : 'bg-danger'
}

/** The portal writes sizes as numbers and as texts such as "25 GB". */
export function remainingSpace(total: number | string, used: number | string): string {
  const [all, taken] = [leadingNumber(total), leadingNumber(used)]
  return all === null || taken === null ? '' : `${Math.round((all - taken) * 100) / 100} GB`
}
