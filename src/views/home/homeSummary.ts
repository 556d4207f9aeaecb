import { moduleLink } from '@/helpers/moduleLink'

/** The portal sends an empty map as an empty list. */
type ApiMap<T> = Record<string, T> | [] | null

export interface TicketRow {
  ticketid: number | string
  ticketmaskid: string
  subject: string
  lastreplier: string
  ticketstatusid: number | string
}

interface ServiceSummary {
  count: number | string
  /** Descriptions by service id. */
  links?: ApiMap<string>
  /** By service id: whether its control panel can be entered from here. */
  ex_links?: ApiMap<unknown>
}

/** What the portal tells about the account as a whole, before it has answered. */
export const emptyHome = () => ({
  full_name: '',
  last_login: '',
  last_login_ip: '',
  balance: '' as number | string,
  invoice_list: '' as number | string,
  amount: '' as number | string,
  tickets: [] as TicketRow[],
  ticketStatusView: {} as ApiMap<string>,
  details: { modules: {} } as { modules?: ApiMap<{ icon: string; heading: string }> },
  services: {} as ApiMap<ServiceSummary>,
  AFFILIATE_AMOUNT: '' as number | string,
})

export type HomeSummary = ReturnType<typeof emptyHome>

export const mapOf = <T>(map: ApiMap<T> | undefined): Record<string, T> => (Array.isArray(map) ? {} : map ?? {})

/** The number that an amount begins with: it may carry its currency behind it. Null when there is nothing to show. */
export function amountOf(value: number | string): number | null {
  const number = value ? Number.parseFloat(String(value)) : Number.NaN
  return Number.isFinite(number) ? number : null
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
  count: number | string
  services: { id: string; description: string; hasPanel: boolean }[]
}

/** One card per service type, in the portal's order; the services of a card stand by ascending id. */
export function serviceCards({ services, details }: HomeSummary): ServiceCard[] {
  const modules = mapOf(details.modules)
  return Object.entries(mapOf(services)).map(([module, { count, links, ex_links }]) => {
    const panels = mapOf(ex_links)
    return {
      module,
      path: `/${moduleLink(module)}`,
      icon: modules[module]?.icon,
      heading: modules[module]?.heading ?? module,
      count,
      services: Object.entries(mapOf(links)).map(([id, description]) => ({
        id,
        description: description || id,
        hasPanel: Boolean(panels[id]),
      })),
    }
  })
}
