/** The portal sends each figure as a number or as text. */
type Figure = number | string

export interface SliceOffer {
  /** What the server has now. */
  vps_slices: Figure
  /** GB per slice. */
  slice_ram: Figure
  slice_hd: Figure
  max_slices: Figure
  /** What one slice costs per billing period, and for what is left of the current one. */
  slice_cost: Figure
  prorated_slice_cost: Figure
  /** What the server costs per billing period now. */
  vps_cost: Figure
}

/** What a number of slices brings, and what the change to it costs. */
export function sizeOf(slices: Figure, offer: SliceOffer) {
  const count = Number(slices)
  const change = count - Number(offer.vps_slices)
  const difference = change * Number(offer.slice_cost)
  return {
    cores: Math.ceil(count / 2),
    memory: Number(offer.slice_ram) * count,
    disk: Number(offer.slice_hd) * count,
    costNow: Math.max(0, change) * Number(offer.prorated_slice_cost),
    difference,
    newCost: Number(offer.vps_cost) + difference,
  }
}
