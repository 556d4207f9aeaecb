import { unreadable } from '@/helpers/portal/failure'
import { optional, reader } from '@/helpers/portal/fieldsOf'

const readRenewalFields = reader({
  renewCost: optional(0),
  whoisCost: optional(0),
  whoisAvailable: false,
  currencySymbol: '$',
  expiryDate: '',
  alreadyInvoiced: false,
  invoicePaid: false,
})

/** The terms of a domain's renewal. Where they lead to an order form and lack its prices, they are no answer. */
export function readRenewal(answer: unknown) {
  const terms = readRenewalFields(answer)
  const lacksPrice = terms.renewCost === null || (terms.whoisAvailable && terms.whoisCost === null)
  if (lacksPrice && !terms.alreadyInvoiced) throw unreadable()
  return terms
}

const grouped = (amount: number) => amount.toFixed(2).replace(/\B(?=(\d{3})+\.)/g, ',')

/** The amounts of the renewal form, without their currency. */
export function renewalCosts({ renewCost, whoisCost, whoisAvailable }: ReturnType<typeof readRenewal>, withWhois: boolean) {
  const whois = whoisAvailable && withWhois ? whoisCost : 0
  if (renewCost === null || whois === null) return null
  return { renewal: grouped(renewCost), whois: grouped(whois), total: grouped(renewCost + whois) }
}

const readWhoisFields = reader({ available: false, cost: optional(0), currencySymbol: '', whoisPrivacy: '' })

/** How whois privacy stands for a domain. Only its order needs a price. */
export function readWhois(answer: unknown) {
  const { available, cost, currencySymbol, whoisPrivacy } = readWhoisFields(answer)
  const enabled = whoisPrivacy === 'enabled'
  if (available && !enabled && cost === null) throw unreadable()
  return { available, enabled, currencySymbol: currencySymbol || '$', cost: cost?.toFixed(2) ?? null }
}
