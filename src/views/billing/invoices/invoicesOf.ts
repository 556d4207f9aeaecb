import type { InvoiceHistoryRow } from '@/stores/invoices.store'

/** The invoices of one year, one month of every year, or one month; 0 stands for any. */
export function invoicesOf(rows: readonly InvoiceHistoryRow[], year: number, month: number): readonly InvoiceHistoryRow[] {
  if (!year && !month) return rows
  return rows.filter(({ date_raw: date }) =>
    (!year || Number(date.slice(0, 4)) === year) && (!month || Number(date.slice(5, 7)) === month),
  )
}
