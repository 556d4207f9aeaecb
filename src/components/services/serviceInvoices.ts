import { anything, listOf, numberOrText, reader, type Shaped } from '@/helpers/portal/fieldsOf'

const entry = { invoices_id: 0, invoices_date: '', invoices_description: '', invoices_amount: numberOrText() }
const payments = listOf({ ...entry, invoices_type: '', payment_type: '' })

export type Payments = Shaped<typeof payments>

export const readInvoices = reader({ invoices: listOf({ ...entry, invoices_due_date: '', invoices_paid: anything, paid_invoices: payments }) })
