import { expect, test } from 'vitest'
import { costOf, sizeOf } from './slices'

const offer = { vps_slices: 4, slice_ram: 2, slice_hd: 40, max_slices: 16, slice_cost: '6.00', prorated_slice_cost: 2.5, vps_cost: '24.00' }

test.each([
  { slices: 4, size: { cores: 2, memory: 8, disk: 160 }, cost: { now: 0, difference: 0, recurring: 24 } },
  { slices: 5, size: { cores: 3, memory: 10, disk: 200 }, cost: { now: 2.5, difference: 6, recurring: 30 } },
  { slices: 1, size: { cores: 1, memory: 2, disk: 40 }, cost: { now: 0, difference: -18, recurring: 6 } },
])('a change from 4 to $slices slices', ({ slices, size, cost }) => {
  expect(sizeOf(slices, offer)).toEqual(size)
  expect(costOf(slices, offer)).toEqual(cost)
})
