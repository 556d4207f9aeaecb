import { amount, anything, listOf, mapOf, numberOrText, optional, orElse, type Shaped, unlessZero } from '@/helpers/portal/fieldsOf'

/** Chosen at first, and marked among the plans. */
export const popularPlan = 11363

const planRow = {
  services_id: numberOrText(),
  services_name: '',
  services_description: '',
  services_cost: amount,
  services_category: 0,
  services_buyable: 0,
  services_hidden: optional(0),
  /** The kind of plan. */
  services_field1: optional(''),
  services_moreinfo_url: '',
}

const offerRow = { service_offer_id: numberOrText(), intro_cost: amount, intro_frequency: amount, renewal_cost: amount, renewal_frequency: amount }

export const orderOptions = {
  currencySymbol: '$',
  step: '',
  /** The package that the portal has chosen for the customer; empty when the choice is theirs. */
  website: unlessZero(numberOrText()),
  serviceTypes: mapOf(planRow),
  serviceOffers: mapOf(listOf(offerRow)),
  /** Holds the package that the portal has chosen. The spelling is the portal's. */
  packges: mapOf(planRow),
  enableDomainRegistering: orElse(anything, {}),
}

export type Plan = Shaped<typeof planRow>
export type OrderOptions = Shaped<typeof orderOptions>
export type ServiceOffer = Record<keyof typeof offerRow, number | string>

export interface WebsiteChoice {
  packageId: number | string
  /** The id of an offer where the package has offers, else a number of months. */
  period: number | string
  hostname: string
}

const panels = [
  { title: 'Webhosting Plans', kinds: ['', 'webhosting'], hasRibbon: true },
  { title: 'Reseller Plans', kinds: ['reseller'], hasRibbon: false },
]

export function planPanels({ serviceTypes }: OrderOptions) {
  const onSale = Object.values(serviceTypes)
    .filter((plan) => plan.services_buyable === 1 && plan.services_hidden === 0)
    .sort((one, other) => Number(one.services_id) - Number(other.services_id))
  return panels.map(({ kinds, ...panel }) => ({ ...panel, plans: onSale.filter((plan) => kinds.some((kind) => kind === plan.services_field1)) }))
}

export const preChosenPlan = ({ website, packges }: OrderOptions): Plan | undefined =>
  website === '' ? undefined : Object.values(packges).find((plan) => String(plan.services_id) === String(website))

export const planOf = (options: OrderOptions, packageId: number | string): Plan | undefined =>
  options.serviceTypes[packageId] ?? preChosenPlan(options)

/** Nobody can agree to an offer that lacks one of its figures. */
const isWhole = (offer: Shaped<typeof offerRow>): offer is ServiceOffer =>
  offer.service_offer_id !== '' && ![offer.intro_cost, offer.intro_frequency, offer.renewal_cost, offer.renewal_frequency].includes(null)

export const offersOf = ({ serviceOffers }: OrderOptions, packageId: number | string): ServiceOffer[] =>
  serviceOffers[packageId]?.filter(isWhole) ?? []

export const chosenOffer = (options: OrderOptions, { packageId, period }: WebsiteChoice): ServiceOffer | undefined =>
  offersOf(options, packageId).find((offer) => offer.service_offer_id === period)

/** What the portal checks, and then places. */
export function orderBody(options: OrderOptions, choice: WebsiteChoice, coupon: string) {
  const offer = chosenOffer(options, choice)
  return {
    packageId: choice.packageId,
    period: offer?.intro_frequency ?? choice.period,
    enableDomainRegistering: options.enableDomainRegistering,
    hostname: choice.hostname,
    rootpass: '',
    coupon,
    serviceOfferId: offer?.service_offer_id ?? 0,
  }
}
