import { useOpenPayment } from '@/components/services/order/useOpenCart'
import { fieldsOf } from '@/helpers/portal/fieldsOf'

/** The server that an order has made; 0 where its answer names none. */
export const serviceIdOf = (answer: unknown) => fieldsOf({ service_id: 0 }, answer).service_id

/** The end of both orders: the new server's invoice opens. */
export function usePayment() {
  const openPayment = useOpenPayment()
  return (serviceId: number, options?: { replace: boolean }) => openPayment(`/order_needs_payment/SERVICEservers${serviceId}`, options)
}
