import { defineStore } from 'pinia'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { unreadable } from '@/helpers/portal/failure'
import { dataApi } from '@/helpers/portal/fetchWrapper'
import { fieldsOf, listOf, optional, reader, type Shaped } from '@/helpers/portal/fieldsOf'
import { loadState, loader } from '@/helpers/portal/loader'
import { defaultPeriod, type TicketParams, ticketQuery } from './ticketQuery'

const ticket = { ticketid: '', ticketmaskid: '', ticketstatusid: 0, subject: '' }

const listRow = { ...ticket, ticketstatustitle: '', lastreplier: '', lastactivity: optional(0), hasattachments: 0 }
export type TicketListRow = Shaped<typeof listRow> & { checked: boolean }

const searchRow = { ...ticket, lastactivity_time: '' }
export type TicketSearchRow = Shaped<typeof searchRow>

export const statusCount = { ticketstatustitle: '', st_count: optional(0) }
export type TicketStatusCount = Shaped<typeof statusCount>

const readList = reader({
  ima: optional(''),
  custid: optional(0),
  view: optional(''),
  selected_period: optional(''),
  currentPage: optional(0),
  limit: optional(0),
  pages: 1,
  offset: 0,
  total: optional({ tickets: 0 }),
  st_count: optional(listOf(statusCount)),
  tickets: listOf(listRow),
})

const loadList = loader({ failed: 'Ticket fetch failed:' })

export const useTicketsStore = defineStore('tickets', {
  state: () => ({
    ...loadState(),
    /** Whether the rows and counts are the portal's. */
    isLoaded: false,
    tickets: [] as TicketListRow[],
    ima: 'client' as string | null,
    custid: 0 as number | null,
    view: 'all',
    currentPage: 1,
    limit: 50,
    pages: 1,
    offset: 0,
    totalTickets: 0,
    sortcol: 6,
    sortdir: 1,
    search: '',
    period: defaultPeriod,
    st_count: ['Open', 'On Hold', 'Closed'].map((ticketstatustitle): TicketStatusCount => ({ ticketstatustitle, st_count: 0 })),
  }),
  getters: {
    hasTickets: ({ tickets }) => tickets.length > 0,
    allChecked: ({ tickets }) => tickets.length > 0 && tickets.every(({ checked }) => checked),
  },
  actions: {
    /** Never rejects: resolves false when the page can't be had, and `error` then says why. The one before stays, whole. */
    fetchTickets(params: TicketParams = {}): Promise<boolean> {
      const sent = ticketQuery(params, { ...this.$state, page: this.currentPage })
      return loadList(this, apiUrl(['tickets'], sent), (answer) => {
        const list = readList(answer)
        if (!list.total) throw unreadable()
        this.isLoaded = true
        this.ima = list.ima
        this.custid = list.custid
        this.view = list.view ?? fieldsOf('', sent.view)
        this.period = list.selected_period ?? fieldsOf(defaultPeriod, sent.period)
        this.currentPage = list.currentPage ?? fieldsOf(1, sent.page)
        this.limit = list.limit ?? fieldsOf(this.limit, sent.limit)
        this.pages = list.pages
        this.offset = list.offset
        this.totalTickets = list.total.tickets
        this.search = fieldsOf('', sent.search)
        this.st_count = list.st_count ?? this.st_count
        this.tickets = list.tickets.map((row) => ({ ...row, checked: false }))
      })
    },

    /** Rejects when the search fails, which must not pass for "nothing found". */
    searchTickets(keyword: string): Promise<TicketSearchRow[]> {
      return dataApi.post(apiUrl(['tickets']), { search: keyword }).then(reader(listOf(searchRow)))
    },

    toggleAll(checked: boolean): void {
      for (const row of this.tickets) row.checked = checked
    },

    clearChecks(): void {
      this.toggleAll(false)
    },

    nextPage(): void {
      if (this.currentPage < this.pages) void this.fetchTickets({ page: this.currentPage + 1 })
    },

    prevPage(): void {
      if (this.currentPage > 1) void this.fetchTickets({ page: this.currentPage - 1 })
    },
  },
})
