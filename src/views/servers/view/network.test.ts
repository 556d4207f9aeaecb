import { expect, test, vi } from 'vitest'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { networkInfo } from '@/stores/server.store'
import { firstAsset, hasAssetVlanSwitchport, networkRows } from './network'

// The router, which the client reaches, needs a browser.
vi.mock('@/helpers/portal/fetchWrapper', () => ({}))

const read = (answer: object) => fieldsOf(networkInfo, answer)

test('each VLAN of a port has a row, also one that the record lacks, and the first carries the IPv6 cell', () => {
  const rows = networkRows(read({
    vlans: { 1: { network: 'one' }, 2: { network: 'two' } },
    switchports: { 30: { vlans: ['1'] }, 8: { vlans: [] }, 4: { vlans: [2, 99, 1] } },
  }))
  expect(rows.map(({ portKey, vlan, ipv6Span }) => [portKey, vlan?.network, ipv6Span])).toEqual([
    ['4', 'two', 3], ['4', undefined, 0], ['4', 'one', 0], ['30', 'one', 1],
  ])
})

test('the first asset has the lowest number', () => {
  expect(firstAsset(read({ assets: { 10: { id: 10 }, 2: { id: 2 } } }))?.id).toBe('2')
  expect(firstAsset(read({ assets: [] }))).toBeNull()
})

test.each([
  [{ vlans: { 1: {} } }, true],
  [{ vlans: [], switchports: { 4: {} } }, true],
  [{ vlans: [], switchports: [] }, false],
  [{ switchports: { 4: {} } }, false],
])('an asset with %j has a network to show: %s', (asset, shown) => {
  expect(hasAssetVlanSwitchport(read({ assets: { 1: asset } }))).toBe(shown)
})
