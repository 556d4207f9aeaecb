import { listOf, optional, reader, type Shaped } from '@/helpers/portal/fieldsOf'

/** The prices are texts as the portal writes them; `raw` has them as numbers. */
const availability = {
  domain: '',
  status: '',
  premium: '',
  cost: '',
  new: '',
  transfer: '',
  renewal: '',
  raw: { new: optional(0), transfer: optional(0) },
}

export const readSearchResult = reader({
  domain: '',
  domain_result: optional(availability),
  suggestions: { items: listOf(availability) },
  lookups: { items: listOf(availability) },
  package_info: { services_name: '' },
  continue: true,
})

export type DomainAvailability = Shaped<typeof availability>
export type DomainSearchResult = ReturnType<typeof readSearchResult>
export type RegType = 'register' | 'transfer'

export function orderPath(domain: string, regType?: RegType): string {
  return `/domains/order/${encodeURIComponent(domain)}${regType ? `/${regType}` : ''}`
}

/** Where an offer leads. A premium name is sold by hand, and one that is neither free nor taken can't be had. */
export function orderLink({ domain, status, premium }: DomainAvailability): { to: string; label: string } | null {
  if (premium === 'yes') return null
  if (status === 'available') return { to: orderPath(domain, 'register'), label: 'domains.order.register' }
  return status === 'taken' ? { to: orderPath(domain, 'transfer'), label: 'domains.order.transfer' } : null
}

/** What is said about the name that was searched; null when there is nothing to say. */
export function resultBox(offer: DomainAvailability, email: string) {
  const { domain, status, premium, cost, renewal } = offer
  const available = status === 'available'
  if (premium === 'yes') {
    return { available, text: available ? 'domains.order.premiumAvailable' : 'domains.order.premiumTaken', values: { domain, email, cost } }
  }
  if (available) return { available, text: 'domains.order.available', values: { domain, cost: offer.new, renewal } }
  return status === 'taken' ? { available, text: 'domains.order.taken', values: { domain, cost: offer.transfer, renewal } } : null
}
