import type { LocationQuery } from 'vue-router'
import { defaultPeriod } from '@/stores/ticketQuery'

export const periods = [
  { value: '30', label: 'tickets.list.last30Days' },
  { value: '90', label: 'tickets.list.last90Days' },
  { value: '365', label: 'tickets.list.last1Year' },
  { value: '1825', label: 'tickets.list.last5Years' },
  { value: 'all', label: 'tickets.list.allTime' },
]

/** The filters that an address names. Those that the screen has no control for are left to the store. */
export function filtersOf(query: LocationQuery) {
  const value = (name: string) => [query[name]].flat()[0]
  return {
    view: value('view') || 'all',
    page: value('page') || 1,
    period: value('period') || defaultPeriod,
    limit: value('limit'),
    search: value('search'),
    sortcol: value('sortcol'),
    sortdir: value('sortdir'),
  }
}

/** An address leaves the usual period out. */
export const periodInAddress = (period: string): string | undefined => (period === defaultPeriod ? undefined : period)
