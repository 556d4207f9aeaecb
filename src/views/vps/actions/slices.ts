import { amount, type Shaped } from '@/helpers/portal/fieldsOf'

export const sliceOffer = {
  /** What the server has now. */
  vps_slices: amount,
  /** GB per slice. */
  slice_ram: 2,
  slice_hd: 40,
  max_slices: 32,
  /** What one slice costs per billing period, and for what is left of the current one. */
  slice_cost: amount,
  prorated_slice_cost: amount,
  /** What the server costs per billing period now. */
  vps_cost: amount,
}

type SliceOffer = Shaped<typeof sliceOffer>

/** What a number of slices brings. */
export const sizeOf = (count: number, offer: SliceOffer) =>
  ({ cores: Math.ceil(count / 2), memory: offer.slice_ram * count, disk: offer.slice_hd * count })

/** What the change to a number of slices costs; null unless the portal has named every figure for it. */
export function costOf(count: number, { vps_slices, slice_cost, prorated_slice_cost, vps_cost }: SliceOffer) {
  if ([vps_slices, slice_cost, prorated_slice_cost, vps_cost].includes(null)) return null
  const change = count - Number(vps_slices)
  const difference = change * Number(slice_cost)
  return { now: Math.max(0, change) * Number(prorated_slice_cost), difference, recurring: Number(vps_cost) + difference }
}
