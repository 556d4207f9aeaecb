import { defineStore } from 'pinia'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { anything, fieldsOf, listOf, mapOf, type Shaped } from '@/helpers/portal/fieldsOf'
import { loadState, loader, takeFields } from '@/helpers/portal/loader'

const entry = {
  prepay: {
    prepay_id: 0,
    /** The type of service that it pays for; empty for every type. */
    prepay_module: '',
    prepay_remaining_disp: '',
    prepay_automatic_use: '',
  },
  history: listOf({ history_id: '', history_timestamp_disp: '', desc: '', amt_used: '' }),
}
export type PrepayEntry = Shaped<typeof entry>

/** One page of the customer's prepaid funds, as the portal cuts it. */
const prepayPage = {
  custid: 0,
  ima: 'client',
  /** What a new fund can be bound to: labels by module key. */
  modules: mapOf(''),
  prepays: listOf(entry),
  total_pages: 0,
  total_records: 0,
  limit: 10,
  page: 1,
  curr_page_records: 0,
  allInfo: mapOf(anything),
}

const loadPage = loader()

export const usePrePayStore = defineStore('prepay', {
  state: () => ({ ...fieldsOf(prepayPage), ...loadState() }),
  actions: {
    /** Never rejects: resolves false when the page can't be had, and `error` then says why. The one before stays. */
    load(page?: number): Promise<boolean> {
      return loadPage(this, apiUrl(['billing', 'prepays'], { page: page || null }), (answer) => takeFields(this, prepayPage, answer))
    },
  },
})
