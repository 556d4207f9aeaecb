import { defineStore } from 'pinia'
import { markRaw } from 'vue'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { anything, Field, fieldsOf, listOf, mapOf, numberOrText, type Shaped } from '@/helpers/portal/fieldsOf'
import { loadState, loader, takeFields } from '@/helpers/portal/loader'

/** One invoice of the history. Date and amount are texts for the customer's eyes. */
const row = {
  id: 0,
  date: '',
  /** As in 2026-04-30. */
  date_raw: '',
  module: '',
  service_id: 0,
  service: '',
  description: '',
  amount: numberOrText(),
  paid: '',
  payment_type_id: numberOrText(),
  payment_type: '',
  payment_description: '',
  paid_on: '',
}
export type InvoiceHistoryRow = Shaped<typeof row>

const monthNames = [
  'January', 'February', 'March', 'April', 'May', 'June',
  'July', 'August', 'September', 'October', 'November', 'December',
]

const history = {
  custid: 0,
  /** Labels by year. */
  years_arr: mapOf(''),
  months_arr: new Field(listOf('').read, () => monthNames),
  sortcol: 0,
  sortdir: 1,
  textextraction: '"complex"',
  table_header: listOf(anything),
  size: 100,
  sizes: '10,25,50,75,100,200,500,750,1000',
  table_rows: listOf(anything),
  // Thousands of rows are searched with every key: they stay plain objects.
  rows: new Field<readonly InvoiceHistoryRow[]>((rows) => markRaw(fieldsOf(listOf(row), rows)), () => []),
}

const loadHistory = loader({ failed: 'got error response' })

export const useInvoicesStore = defineStore('invoices', {
  state: () => ({ ...fieldsOf(history), ...loadState() }),
  actions: {
    /** Never rejects: resolves false when the history can't be had, and `error` then says why. */
    getAll(): Promise<boolean> {
      return loadHistory(this, apiUrl(['billing', 'invoices']), (answer) => takeFields(this, history, answer))
    },
  },
})
