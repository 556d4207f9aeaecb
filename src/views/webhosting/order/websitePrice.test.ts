import { expect, test } from 'vitest'
import { websitePrice } from './websitePrice'

const plan = { services_cost: '10.00' }
const offer = { service_offer_id: 71, intro_cost: 3.95, intro_frequency: 3, renewal_cost: '12.00', renewal_frequency: 1 }
const twoOff = { applies: true, amounts: { USD: '2' } }

test.each([[1, '10.00'], [3, '10.00'], [6, '9.50'], [12, '9.00'], [24, '8.50'], [36, '8.00']])('%i months of a plan of 10.00 cost %s', (term, total) => {
  expect(websitePrice({ plan, term, coupon: {} })).toEqual({ cost: '10.00', months: term, total, renewalCost: total, renewalMonths: term })
})

test.each([
  ['that is good once', { ...twoOff, onetime: 1 }, '7.00', '9.00'],
  ['for every term', { ...twoOff, onetime: '0' }, '7.00', '7.00'],
  ['that names no limit', twoOff, '7.00', '7.00'],
  ['that doesn\'t apply', { ...twoOff, applies: false }, '9.00', '9.00'],
  ['without an amount in dollars', { applies: true, type: 1, amount: 20, amounts: { EUR: 2 } }, '9.00', '9.00'],
])('a year with a coupon %s', (_, coupon, total, renewalCost) => {
  expect(websitePrice({ plan, term: 12, coupon })).toMatchObject({ total, renewalCost })
})

test('an offer has figures of its own, and a coupon lowers only its first term', () => {
  expect(websitePrice({ plan: undefined, term: offer, coupon: { applies: true, amounts: { USD: 5 }, onetime: 0 } }))
    .toEqual({ cost: 3.95, months: 3, total: '-1.05', renewalCost: '12.00', renewalMonths: 1 })
})

test('a plan for thousands stands as the portal wrote it', () => {
  expect(websitePrice({ plan: { services_cost: '1,250.00' }, term: 12, coupon: { applies: true, amounts: { USD: '1,000.00' } } }))
    .toMatchObject({ cost: '1,250.00', total: '125.00' })
})

test.each([undefined, { services_cost: null }])('there is no price for the plan %j', (unpriced) => {
  expect(websitePrice({ plan: unpriced, term: 1, coupon: twoOff })).toBeNull()
})
