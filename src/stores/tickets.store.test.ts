import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { type TicketParams, ticketQuery } from './ticketQuery'
import { useTicketsStore } from './tickets.store'

const get = vi.hoisted(() => vi.fn<(url: string) => Promise<unknown>>())
vi.mock('@/helpers/portal/fetchWrapper', () => ({ dataApi: { get } }))

beforeEach(() => {
  setActivePinia(createPinia())
  get.mockReset().mockResolvedValue({ pages: 3, total: { tickets: 120 }, tickets: [{ ticketid: 1 }, { ticketid: 2 }] })
})

const queries = () => get.mock.calls.map(([url]) => new URL(url).search)

test.each<[TicketParams, string]>([
  [{}, 'view=Open page=2 limit=50 period=90 search=disk sortcol=6 sortdir=1'],
  [{ sortdir: 0, view: 'all', limit: null }, 'view=all page=2 limit=50 period=90 search=disk sortcol=6 sortdir=0'],
  [{ view: '', search: '' }, 'page=2 limit=50 period=90 sortcol=6 sortdir=1'],
])('the query for %j', (params, query) => {
  const current = { view: 'Open', page: 2, limit: 50, period: '90', search: 'disk', sortcol: 6, sortdir: 1 }
  expect(Object.entries(ticketQuery(params, current)).map((pair) => pair.join('=')).join(' ')).toBe(query)
})

test('what the answer doesn\'t name is what was sent, and pages count as numbers up to their ends', async () => {
  const store = useTicketsStore()
  store.prevPage()
  await store.fetchTickets({ view: 'On Hold', page: '2', limit: '10', period: '365', search: 'a&b' })
  expect(store).toMatchObject({ view: 'On Hold', period: '365', currentPage: 2, limit: 10, totalTickets: 120, st_count: { length: 3 } })
  store.nextPage()
  await vi.waitUntil(() => !store.loading)
  store.nextPage()
  store.prevPage()
  expect(queries()).toEqual([2, 3, 2].map((page) => `?view=On+Hold&page=${page}&limit=10&period=365&search=a%26b&sortcol=6&sortdir=1`))
})

test('nothing is taken of an answer without its total', async () => {
  const store = useTicketsStore()
  await store.fetchTickets()
  get.mockResolvedValue({ view: 'Closed', currentPage: 2, pages: 9, tickets: [] })
  expect(await store.fetchTickets({ view: 'Closed' })).toBe(false)
  expect(store).toMatchObject({ view: 'all', currentPage: 1, pages: 3, hasTickets: true, loading: false })
})

test('all rows are checked only when there are some and each is', async () => {
  const store = useTicketsStore()
  expect(store.allChecked).toBe(false)
  await store.fetchTickets()
  store.toggleAll(true)
  expect(store.allChecked).toBe(true)
  store.clearChecks()
  expect(store.tickets.map(({ checked }) => checked)).toEqual([false, false])
})
