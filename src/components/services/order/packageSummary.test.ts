import { expect, test } from 'vitest'
import { couponDiscount, packageSummary } from './packageSummary'

const storage = { services_name: 'Storage', services_cost: '5.00' }

test.each([
  { chosen: storage, months: 1, cost: '$5.00', discount: '', total: '$5.00' },
  { chosen: storage, months: 12, cost: '$5.00', discount: '10% Off', total: '' },
  { chosen: { services_name: 'Free', services_cost: 0 }, months: 1, cost: '$0', discount: '', total: '$0' },
  { chosen: undefined, months: 1, cost: '', discount: '', total: '' },
])('$chosen for $months months costs "$cost", in total "$total"', ({ chosen, months, cost, discount, total }) => {
  const summary = packageSummary(chosen, months, '$')
  expect(summary.lines.map(({ value }) => value)).toEqual([cost, discount])
  expect(summary.total.value).toBe(total)
})

test.each([
  [{ applies: true, type: '1', amount: 20 }, '20% Off'],
  [{ applies: true, type: 2, amount: '2.00' }, '-$2.00'],
  [{ applies: true, type: 3, amount: 3 }, ''],
  [{ type: 1, amount: 20 }, ''],
  [{}, ''],
])('the coupon %j reads "%s"', (coupon, text) => {
  expect(couponDiscount(coupon, '$')).toBe(text)
})
