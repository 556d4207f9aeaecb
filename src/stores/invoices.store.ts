import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { entriesOf } from '@/helpers/entriesOf'
import { fieldsOf } from '@/helpers/fieldsOf'
import { fetchWrapper } from '@/helpers/fetchWrapper'
import { latest } from '@/helpers/latest'
import { useSiteStore } from './site.store'

/** One invoice of the history. Date and amount are texts for the customer's eyes. */
export interface InvoiceHistoryRow {
  id: number
  date: string
  /** As in 2026-04-30. */
  date_raw: string
  module: string
  service_id: number
  service: string
  description: string
  amount: string
  paid: string
  payment_type_id: number | string
  payment_type: string
  payment_description: string
  paid_on: string
}

const monthNames = [
  'January', 'February', 'March', 'April', 'May', 'June',
  'July', 'August', 'September', 'October', 'November', 'December',
]

const initial = () => ({
  custid: 0,
  /** Labels by year. */
  years_arr: {} as Record<string, string | number>,
  months_arr: monthNames,
  sortcol: 0,
  sortdir: 1,
  textextraction: '"complex"',
  table_header: [] as unknown[],
  size: 100,
  sizes: '10,25,50,75,100,200,500,750,1000',
  table_rows: [] as unknown[],
  rows: [] as readonly InvoiceHistoryRow[],
})

const billing = () => `${useSiteStore().getBaseUrl()}/billing`
const getHistory = latest(() => fetchWrapper.get<Partial<ReturnType<typeof initial>>>(`${billing()}/invoices`))

export const useInvoicesStore = defineStore('invoices', {
  state: () => ({ ...initial(), loading: false, error: false as unknown }),
  actions: {
    /** Never rejects: resolves false when the history can't be had, and `error` then says why. */
    async getAll(): Promise<boolean> {
      this.loading = true
      try {
        const answer = await getHistory()
        if (!answer) throw new Error('The portal sent no invoices.')
        // Thousands of rows are searched with every key: they stay plain objects.
        Object.assign(this, fieldsOf(initial(), answer), { rows: markRaw(entriesOf(answer.rows)) })
        return true
      } catch (failure) {
        console.log('got error response', failure)
        this.error = failure
        return false
      } finally {
        this.loading = false
      }
    },

    /** One invoice as markup, to be shown through `SafeHtml`. */
    getInvoice: (id: number) => fetchWrapper.get<string>(`${billing()}/invoices/${id}`),
  },
})
