import { anything, Field, fieldsOf, listOf, numberOrText, optional, reader, type Shaped } from '@/helpers/portal/fieldsOf'

const payments = listOf({
  invoices_id: 0,
  invoices_date: '',
  invoices_description: '',
  invoices_amount: numberOrText(),
  invoices_type: '',
  payment_type: '',
})

export type Payments = Shaped<typeof payments>

/** Null without one, also where the portal writes an empty text: that would come first when the table is sorted by it. */
const text = new Field((value) => fieldsOf('', value) || null, () => null)

export const readInvoices = reader({
  invoices: listOf({
    invoices_id: 0,
    invoices_date: text,
    invoices_due_date: text,
    invoices_description: text,
    invoices_amount: optional(numberOrText()),
    invoices_paid: anything,
    paid_invoices: payments,
  }),
})
