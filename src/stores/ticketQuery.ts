const names = ['view', 'page', 'limit', 'period', 'search', 'sortcol', 'sortdir'] as const

export type TicketFilters = Record<(typeof names)[number], string | number>
export type TicketParams = { [Name in keyof TicketFilters]?: TicketFilters[Name] | null }

export const defaultPeriod = '30'

/** What the list is asked for. A filter that isn't given keeps its value; an empty one is taken away. */
export function ticketQuery(params: TicketParams, current: TicketFilters): Partial<TicketFilters> {
  return Object.fromEntries(names.map((name) => [name, params[name] ?? current[name]]).filter(([, value]) => value !== ''))
}
