import { cartPath } from '@/components/services/order/useOpenCart'
import { fieldsOf, listOf, numberOrText, unlessZero } from '@/helpers/portal/fieldsOf'

const invoiceId = unlessZero(numberOrText())
const placedOrder = { service_id: 0, iids: listOf(invoiceId), invoice: invoiceId }

/** Where an order can be paid: its answer names the new server or its invoices. Null where it names neither. */
export function paymentPath(answer: unknown): string | null {
  const { service_id, iids, invoice } = fieldsOf(placedOrder, answer)
  if (service_id) return `/order_needs_payment/SERVICEservers${service_id}`
  const invoices = [...iids, invoice].filter((id) => id !== '')
  return invoices.length > 0 ? cartPath([...new Set(invoices)]) : null
}
