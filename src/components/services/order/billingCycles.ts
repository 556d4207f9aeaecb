/** How often a service can be billed, with the percentage that a longer cycle takes off. */
export const billingCycles = [
  { months: 1, label: 'Monthly', discount: 0 },
  { months: 3, label: '3 Months', discount: 0 },
  { months: 6, label: '6 Months (5% off)', discount: 5 },
  { months: 12, label: 'Yearly (10% off)', discount: 10 },
  { months: 24, label: '24 Months (15% off)', discount: 15 },
  { months: 36, label: '36 Months (20% off)', discount: 20 },
] as const

/** The percentage that a billing period takes off: that of the longest cycle within it. */
export function discountOf(period: number): number {
  return billingCycles.findLast(({ months }) => months <= period)?.discount ?? 0
}
