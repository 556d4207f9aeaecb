import type { LocationQuery } from 'vue-router'
import { Field, listOf } from '@/helpers/portal/fieldsOf'

/** Null is a state of its own, and 1 is not "1". */
const deliveryState = new Field<unknown>((value) => (value === null || typeof value !== 'object' ? value : undefined), () => '')

export const logPage = {
  total: 0,
  limit: 0,
  emails: listOf({ id: '', created: '', to: '', from: '', subject: '', origin: '', delivered: deliveryState, code: '', response: '' }),
}

export const noFilters = { to: '', from: '', subject: '', origin: '', startDate: '', endDate: '', delivered: '' }

export type LogFilters = typeof noFilters

const textOf = (value: LocationQuery[string] | undefined) => (Array.isArray(value) ? value[0] : value) ?? ''

export function filtersOf(query: LocationQuery): LogFilters {
  return { ...noFilters, ...Object.fromEntries(Object.keys(noFilters).map((name) => [name, textOf(query[name])])) }
}

export function pageOf(query: LocationQuery): number {
  const page = Number(textOf(query.page))
  return Number.isSafeInteger(page) && page > 0 ? page : 1
}

/** The search as the screen's address records it: with every filter. */
export const routeQuery = (filters: LogFilters, page: number) => ({ ...filters, page: String(page) })

/** The search as the portal is asked for it: without the empty filters. */
export function requestQuery({ to, from, subject, origin, delivered, startDate, endDate }: LogFilters, page: number, limit: number) {
  const given = Object.entries({ to, from, subject, origin, delivered, startDate, endDate }).filter(([, value]) => value !== '')
  return { page, limit, ...Object.fromEntries(given) }
}

export const pageNumbers = (count: number) => Array.from({ length: count }, (_, index) => index + 1)

const labels = new Map<unknown, string>([[null, 'New'], [0, 'Failed'], [1, 'Success'], [2, 'Deferred']])

export const deliveredLabel = (state: unknown) => labels.get(state) ?? String(state)
