/** As in "$1,200.50", in every language. */
export const formatCost = (amount: number, currency = 'USD'): string => amount.toLocaleString('en-US', { style: 'currency', currency })

/** A cost with two decimals. What is no number stays as it came, and a missing one is not 0.00. */
export function costText(cost: number | string | null): string {
  if (cost === null) return ''
  return Number.isFinite(Number(cost)) ? Number(cost).toFixed(2) : String(cost)
}
