import { expect, test } from 'vitest'
import { readRenewal, readWhois, renewalCosts } from './offers'

test.each([
  [{ renewCost: 1000, whoisCost: 12.5, whoisAvailable: true }, true, ['1,000.00', '12.50', '1,012.50']],
  [{ renewCost: '3050.5', whoisCost: '5', whoisAvailable: true }, true, ['3,050.50', '5.00', '3,055.50']],
  [{ renewCost: 999.999, whoisCost: 5, whoisAvailable: true }, false, ['1,000.00', '0.00', '1,000.00']],
  [{ renewCost: 1048576, whoisCost: 5 }, true, ['1,048,576.00', '0.00', '1,048,576.00']],
])('a renewal of %j, whois privacy %j', (answer, withWhois, [renewal, whois, total]) => {
  expect(renewalCosts(readRenewal(answer), withWhois)).toEqual({ renewal, whois, total })
})

test('only an order form needs its prices', () => {
  expect(() => readRenewal({ renewCost: '' })).toThrow()
  expect(() => readRenewal({ renewCost: 15, whoisAvailable: true })).toThrow()
  expect(() => readWhois({ available: true })).toThrow()
  expect(readRenewal({ alreadyInvoiced: true }).renewCost).toBeNull()
  expect(readWhois({ available: true, whoisPrivacy: 'enabled' })).toEqual({ available: true, enabled: true, currencySymbol: '$', cost: null })
  expect(readWhois({ cost: '2048.5' })).toMatchObject({ available: false, cost: '2048.50' })
})
