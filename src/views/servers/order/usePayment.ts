import { useRouter } from 'vue-router'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { popup } from '@/helpers/portal/popup'
import { useIsOpen } from '@/helpers/useIsOpen'

/** The server that an order has made; 0 where its answer names none. */
export const serviceIdOf = (answer: unknown) => fieldsOf({ service_id: 0 }, answer).service_id

/** The end of both orders: the new server's invoice opens. A customer who has gone elsewhere meanwhile stays there and is told. */
export function usePayment() {
  const router = useRouter()
  const isOpen = useIsOpen()
  const tell = () => void popup.success('Your order was placed. Its invoice is in the cart.')

  return async function openPayment(serviceId: number): Promise<void> {
    if (isOpen()) await router.push(`/order_needs_payment/SERVICEservers${serviceId}`).catch(tell)
    else tell()
  }
}
