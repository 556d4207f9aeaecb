import { formatCost } from '@/helpers/money'
import { leadingNumber, listOf, mapOf, numberOrText, reader, type Shaped, truthy } from '@/helpers/portal/fieldsOf'
import { moduleLink } from '@/helpers/moduleLink'

const ticketRow = { ticketid: '', ticketmaskid: '', subject: '', lastreplier: '', ticketstatusid: '' }

/** What the portal tells about the account as a whole. */
export const homeSummary = {
  full_name: '',
  last_login: '',
  last_login_ip: '',
  balance: numberOrText(),
  invoice_list: '',
  amount: numberOrText(),
  tickets: listOf(ticketRow),
  ticketStatusView: mapOf(''),
  details: { modules: mapOf({ icon: '', heading: '' }) },
  services: mapOf({
    count: '',
    /** Descriptions by service id. */
    links: mapOf(''),
    /** By service id: whether its control panel can be entered from here. */
    ex_links: mapOf(truthy),
  }),
  AFFILIATE_AMOUNT: '',
}

export const readHome = reader(homeSummary)

export type TicketRow = Shaped<typeof ticketRow>

/** The number that an amount begins with: it may carry its currency behind it. Null when there is nothing to show. */
export const amountOf = (value: number | string): number | null => (value ? leadingNumber(value) : null)

/** As in "€12.50". An amount without a currency is in dollars. */
export function amountText(value: number | string): string {
  const amount = amountOf(value)
  return amount === null ? '' : formatCost(amount, /[A-Z]{3}$/.exec(String(value).trim())?.[0])
}

/** The portal's times have no zone: they count as local time. Null when the text is no time. */
export function timeOf(text: string): Date | null {
  const iso = text.replace(' ', 'T')
  const time = new Date(iso)
  return /^\d{4}-\d\d-\d\dT/.test(iso) && !Number.isNaN(time.getTime()) ? time : null
}

export interface ServiceCard {
  module: string
  /** Where the screens of this service type live. */
  path: string
  icon: string | undefined
  heading: string
  count: string
  /** Whether the type has an order screen. */
  hasOrder: boolean
  services: { id: string; description: string; hasPanel: boolean }[]
}

/** One card per service type, in the portal's order; the services of a card stand by ascending id. */
export function serviceCards({ services, details: { modules } }: Shaped<typeof homeSummary>): ServiceCard[] {
  return Object.entries(services).map(([module, { count, links, ex_links }]) => ({
    module,
    path: `/${moduleLink(module)}`,
    icon: modules[module]?.icon,
    heading: modules[module]?.heading || module,
    count,
    hasOrder: module !== 'scrub_ips',
    services: Object.entries(links).map(([id, description]) => ({ id, description: description || id, hasPanel: ex_links[id] ?? false })),
  }))
}
