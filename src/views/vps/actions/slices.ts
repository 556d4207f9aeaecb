import { optional, type Shaped } from '@/helpers/portal/fieldsOf'

export const sliceOffer = {
  /** What the server has now. */
  vps_slices: optional(0),
  /** GB per slice. */
  slice_ram: 2,
  slice_hd: 40,
  max_slices: 32,
  /** What one slice costs per billing period, and for what is left of the current one. */
  slice_cost: optional(0),
  prorated_slice_cost: optional(0),
  /** What the server costs per billing period now. */
  vps_cost: optional(0),
}

type SliceOffer = Shaped<typeof sliceOffer>

/** What a number of slices brings. */
export const sizeOf = (count: number, offer: SliceOffer) =>
  ({ cores: Math.ceil(count / 2), memory: offer.slice_ram * count, disk: offer.slice_hd * count })

/** What the change to a number of slices costs; null unless the portal has named every figure for it. */
export function costOf(count: number, { vps_slices, slice_cost, prorated_slice_cost, vps_cost }: SliceOffer) {
  if (vps_slices === null || slice_cost === null || prorated_slice_cost === null || vps_cost === null) return null
  const change = count - vps_slices
  const difference = change * slice_cost
  return { now: Math.max(0, change) * prorated_slice_cost, difference, recurring: vps_cost + difference }
}
