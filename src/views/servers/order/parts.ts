import { amount, listOf, numberOf } from '@/helpers/portal/fieldsOf'
import { popup } from '@/helpers/portal/popup'

/** The portal sends the same id as a number here and as text there. */
export type Id = number | string

export const isSameId = (one: unknown, other: unknown) => one != null && other != null && String(one) === String(other)

export const pricedPart = { short_desc: '', monthly_price: amount }
export const regionList = listOf({ region_id: 0, region_name: '' })

/** An option with the id 0 costs nothing, whatever its list says. */
export const isCharged = (id: unknown) => id != null && Number(id) !== 0

/** Null when one of the prices is missing: nothing is bought at a price that nobody named. */
export function sumOf(prices: (number | string | null)[]): number | null {
  return prices.map(numberOf).reduce((sum, price) => (sum === null || price === null ? null : sum + price), 0)
}

/** A newer answer lacks a part that the customer chose, and another one has taken its place. */
export const tellPartGone = () => popup.info('A part of this server isn\'t offered any more. Please look at your choices again.')

/** A line of an order's summary. */
export interface Line {
  text: string
  badge: string
  price: string
}
