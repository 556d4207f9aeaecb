import { price } from '@/components/services/order/packageSummary'
import { costText } from '@/helpers/money'
import { apiError } from '@/helpers/portal/failure'
import { amount, fieldsOf, listOf, numberOrText, optional, reader, type Shaped, unlessEmpty } from '@/helpers/portal/fieldsOf'
import { textOf } from '@/helpers/portal/textOf'
import { type Id, isCharged, isSameId, type Line, pricedPart, regionList, sumOf } from '../order/parts'
import type { ServerDetails } from '../order/serverDetails'

/** What is bought: `c` names an offer, `a` one machine on sale. */
export type Stock = Partial<Record<'c' | 'a', string>>

export const stockOf = ({ c, a }: Record<string, unknown>): Stock => ({ ...(typeof c === 'string' && { c }), ...(typeof a === 'string' && { a }) })

export const groups = [
  { key: 'ips', label: 'IPs' },
  { key: 'bandwidth', label: 'Bandwidth' },
  { key: 'os', label: 'Operating System' },
  { key: 'cp', label: 'Control Panel' },
  { key: 'raid', label: 'Raid' },
] as const

const optionList = listOf({ ...pricedPart, id: numberOrText() })

const buyNowOptions = {
  ips: optionList,
  bandwidth: optionList,
  os: optionList,
  cp: optionList,
  raid: optionList,
  regions: regionList,
  /** Its further fields are lists of lines, by category. */
  a: unlessEmpty({ price: amount }),
  c: unlessEmpty({ amount, server_region_id: optional(0), description: '' }),
}

export type BuyNowOptions = Shaped<typeof buyNowOptions>

export function readOptions(answer: unknown): BuyNowOptions {
  const options = reader(buyNowOptions)(answer)
  // A refusal can come with the status of a success: it holds a reason in place of the server.
  if (!options.a && !options.c && refusalText(answer)) throw answer
  return options
}

export type Choice = Record<'region' | (typeof groups)[number]['key'], Id | null>

/** The first option of each kind, unless the choice before is still offered. */
export function firstChoice({ ips, bandwidth, os, cp, raid, regions, c }: BuyNowOptions, before: Choice | null = null): Choice {
  const pick = (ids: Id[], chosen: Id | null = null) => ids.find((id) => isSameId(id, chosen)) ?? ids[0] ?? null
  const first = (list: { id: Id }[], chosen?: Id | null) => pick(list.map(({ id }) => id), chosen)
  return {
    region: c?.server_region_id ?? pick(regions.map(({ region_id }) => region_id), before?.region),
    ips: first(ips, before?.ips),
    bandwidth: first(bandwidth, before?.bandwidth),
    os: first(os, before?.os),
    cp: first(cp, before?.cp),
    raid: first(raid, before?.raid),
  }
}

/** A ready-made server stands where it stands. */
export const isRegionLocked = ({ a, c }: BuyNowOptions) => a !== null || c !== null

export const dollars = (cost: number | string | null) => price('$', costText(cost))

const chosenOptions = (options: BuyNowOptions, choice: Choice) =>
  groups.flatMap(({ key, label }) => options[key].filter(({ id }) => isSameId(id, choice[key])).map((option) => ({ ...option, label })))

function basePrice({ a, c }: BuyNowOptions, stock: Stock): number | string | null {
  if (c) return c.amount
  if (a) return a.price
  // A server that was asked for and isn't in the answer is not free.
  return stock.c || stock.a ? null : 0
}

export function monthlyTotal(options: BuyNowOptions, choice: Choice, stock: Stock): number | null {
  const prices = chosenOptions(options, choice).filter(({ id }) => isCharged(id)).map(({ monthly_price }) => monthly_price)
  const sum = sumOf([basePrice(options, stock), ...prices])
  return sum === null ? null : Math.max(sum, 0)
}

/** A description can hold markup, but its line feeds end a line as well. */
const linesOf = (description: string) => description.trim().split('\n').flatMap((line) => textOf(line).split('\n'))

/** The last two are chosen among the options. */
const hiddenCategories = ['price', 'Bandwidth', 'IPs']

export function summaryLines(options: BuyNowOptions, choice: Choice): Line[] {
  const { a, c, regions } = options
  const included = (text: string, badge = ''): Line => ({ text, badge, price: '$0.00' })
  /** The price of the whole stands on its first line. */
  const priced = (lines: Line[], price: string) => lines.map((line, index) => (index === 0 ? { ...line, price } : line))
  const assetLines = Object.entries(a ?? {})
    .filter(([category]) => !hiddenCategories.includes(category))
    .flatMap(([category, lines]) => fieldsOf(listOf(''), lines).map((line) => included(line, category)))
  return [
    ...(a && !c ? priced(assetLines, dollars(a.price)) : assetLines),
    ...(c ? priced(linesOf(c.description).map((line) => included(line)), price('$', c.amount)) : []),
    ...chosenOptions(options, choice).map(({ short_desc, label, monthly_price }) => ({ text: short_desc, badge: label, price: dollars(monthly_price) })),
    included(regions.find(({ region_id }) => isSameId(region_id, choice.region))?.region_name ?? '', 'region'),
  ]
}

export function orderBody({ c, a }: Stock, { region, ...options }: Choice, { hostname, password, comments }: ServerDetails) {
  return { hostname, rootPassword: password, comments, region, coupon: c, assetId: fieldsOf(optional(0), a), ...options }
}

/** Why an order wasn't taken, as markup; empty when the portal doesn't say. */
export function refusalText(answer: unknown): string {
  const { message, text, errors, error } = apiError(answer)
  return message ?? [text ?? error, errors?.join('<br>')].filter(Boolean).join('<br><br>')
}
