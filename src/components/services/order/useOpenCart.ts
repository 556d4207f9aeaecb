import { useRouter } from 'vue-router'
import { popup } from '@/helpers/portal/popup'
import { useIsOpen } from '@/helpers/useIsOpen'

/**
 * The end of every order: the address opens where it can be paid. A customer who has left the order's screen meanwhile
 * stays where they are and is told.
 */
export function useOpenPayment() {
  const router = useRouter()
  const isOpen = useIsOpen()

  /** `replace` takes the screen out of the browser's history: what stands there was ordered. */
  return async function openPayment(path: string, { replace = false } = {}): Promise<void> {
    // The cart lists a purchase of prepaid funds at the order's own address only.
    const tell = () => void popup.success(`Your order was placed. It can be paid in <a href="#${path}">the cart</a>.`)
    if (!isOpen()) return tell()
    // Whatever happens on the way there, "Back" too, the order stands and may not look like a failed one.
    if (await router.push({ path, replace }).catch(() => true)) tell()
  }
}

export const cartPath = (invoiceIds: readonly (number | string)[]) => `/cart/${invoiceIds.map(encodeURIComponent).join(',')}`

/** Opens an order's new invoices in the cart. */
export function useOpenCart() {
  const openPayment = useOpenPayment()
  return (invoiceIds: readonly (number | string)[], options?: { replace: boolean }) => openPayment(cartPath(invoiceIds), options)
}
