import { useRouter } from 'vue-router'
import { popup } from '@/helpers/portal/popup'
import { useIsOpen } from '@/helpers/useIsOpen'

/**
 * The end of every order: the address opens where it can be paid. A customer who has left the order's screen meanwhile
 * stays where they are and is told.
 */
export function useOpenPayment(told: string) {
  const router = useRouter()
  const isOpen = useIsOpen()
  const tell = () => void popup.success(told)

  return async function openPayment(path: string): Promise<void> {
    if (!isOpen()) return tell()
    // Whatever happens on the way there, the order stands and may not look like a failed one.
    await router.push(path).catch(tell)
  }
}

/** Opens an order's new invoices in the cart. */
export function useOpenCart() {
  const openPayment = useOpenPayment('Your order was placed. Its invoices are in the cart.')
  return (invoiceIds: readonly (number | string)[]) => openPayment(`/cart/${invoiceIds.map(encodeURIComponent).join(',')}`)
}
