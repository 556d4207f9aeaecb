import { expect, test } from 'vitest'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { offersOf, orderBody, orderOptions, planOf, planPanels } from './websiteOffer'

const offer = { service_offer_id: '12', intro_cost: '3.95', intro_frequency: 3, renewal_cost: '9.00', renewal_frequency: 1 }

test('a plan on sale stands in the panel of its kind, by its id', () => {
  const serviceTypes = [
    { services_id: '100', services_field1: '' },
    { services_id: 20, services_field1: 'webhosting', services_buyable: '1', services_hidden: '0' },
    { services_id: 3, services_field1: 'reseller' },
    { services_id: 4, services_field1: 'other' },
    { services_id: 5 },
    { services_id: 6, services_field1: '', services_buyable: 0 },
    { services_id: 7, services_field1: '', services_hidden: 1 },
    { services_id: 8, services_field1: '', services_hidden: null },
  ].map((row) => ({ services_buyable: 1, services_hidden: 0, ...row }))
  expect(planPanels(fieldsOf(orderOptions, { serviceTypes })).map(({ plans }) => plans.map((plan) => plan.services_id))).toEqual([[20, '100'], [3]])
})

test('only a package that the portal has chosen is looked for beyond those on sale', () => {
  const packges = [{ services_id: 9, services_name: 'Partner' }]
  expect(planOf(fieldsOf(orderOptions, { website: '9', packges }), '9')?.services_name).toBe('Partner')
  expect(planOf(fieldsOf(orderOptions, { website: '', packges }), 9)).toBeUndefined()
})

test('an offer that lacks a figure is none', () => {
  const options = fieldsOf(orderOptions, { serviceOffers: { 1: [{ ...offer, renewal_cost: null }, offer] } })
  expect(offersOf(options, 1)).toEqual([offer])
})

test.each([
  ['an offer', 1, '12', { period: 3, serviceOfferId: '12' }],
  ['an empty list of offers', 2, 12, { period: 12, serviceOfferId: 0 }],
  ['no offers', 3, 12, { period: 12, serviceOfferId: 0 }],
])('the order of a package with %s', (_, packageId, period, term) => {
  const options = fieldsOf(orderOptions, { serviceOffers: { 1: [offer], 2: [] }, enableDomainRegistering: false })
  expect(orderBody(options, { packageId, period, hostname: ' a.example' }, 'X'))
    .toEqual({ packageId, enableDomainRegistering: false, hostname: ' a.example', rootpass: '', coupon: 'X', ...term })
})
