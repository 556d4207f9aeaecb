import { defineStore } from 'pinia'
import { fieldsOf } from '@/helpers/fieldsOf'
import { fetchWrapper } from '@/helpers/fetchWrapper'
import { latest } from '@/helpers/latest'
import { useSiteStore } from './site.store'

export interface PrepayRecord {
  prepay_id: number
  /** The type of service that it pays for; none for every type. */
  prepay_module: string | null
  prepay_remaining_disp: string
  prepay_automatic_use: string | number
}

export interface PrepayHistoryRow {
  history_id: number | string
  history_timestamp_disp: string
  desc: string
  amt_used: string
}

export interface PrepayEntry {
  prepay: PrepayRecord
  history?: PrepayHistoryRow[] | Record<string, PrepayHistoryRow> | null
}

/** One page of the customer's prepaid funds, as the portal cuts it. */
const emptyPage = () => ({
  error: false as unknown,
  custid: 0,
  ima: 'client',
  /** What a new fund can be bound to: labels by module key. */
  modules: {} as Record<string, string>,
  prepays: {} as Record<string, PrepayEntry> | PrepayEntry[],
  total_pages: 0,
  total_records: 0,
  limit: 10,
  page: 1,
  curr_page_records: 0,
  allInfo: {} as unknown,
})

const getPage = latest((page?: number) =>
  fetchWrapper.get<Partial<ReturnType<typeof emptyPage>>>(`${useSiteStore().getBaseUrl()}/billing/prepays${page ? `?page=${page}` : ''}`),
)

export const usePrePayStore = defineStore('prepay', {
  state: () => ({ ...emptyPage(), loading: false }),
  actions: {
    /** Never rejects: resolves false when the page can't be had, and `error` then says why. The one before stays. */
    async load(page?: number): Promise<boolean> {
      this.loading = true
      try {
        const answer = await getPage(page)
        if (!answer) throw new Error('The portal sent no prepaid funds.')
        console.log(answer)
        Object.assign(this, fieldsOf(emptyPage(), answer))
        return true
      } catch (failure) {
        console.log('api failed', failure)
        this.error = failure
        return false
      } finally {
        this.loading = false
      }
    },
  },
})
