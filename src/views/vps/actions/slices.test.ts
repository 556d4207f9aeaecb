import { expect, test } from 'vitest'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { costOf, sizeOf, sliceOffer } from './slices'

const offer = fieldsOf(sliceOffer, { vps_slices: 4, slice_cost: '6.00', prorated_slice_cost: 2.5, vps_cost: '1,024.00' })

test.each([
  { slices: 4, size: { cores: 2, memory: 8, disk: 160 }, cost: { now: 0, difference: 0, recurring: 1024 } },
  { slices: 5, size: { cores: 3, memory: 10, disk: 200 }, cost: { now: 2.5, difference: 6, recurring: 1030 } },
  { slices: 1, size: { cores: 1, memory: 2, disk: 40 }, cost: { now: 0, difference: -18, recurring: 1006 } },
])('a change from 4 to $slices slices', ({ slices, size, cost }) => {
  expect(sizeOf(slices, offer)).toEqual(size)
  expect(costOf(slices, offer)).toEqual(cost)
})
