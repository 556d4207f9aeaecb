import { useRouter } from 'vue-router'
import { popup } from '@/helpers/portal/popup'
import { useIsOpen } from '@/helpers/useIsOpen'

/**
 * The end of every order: its new invoices open in the cart. A customer who has left the order's screen meanwhile stays
 * where they are and is told.
 */
export function useOpenCart() {
  const router = useRouter()
  const isOpen = useIsOpen()
  const tell = () => void popup.success('Your order was placed. Its invoices are in the cart.')

  return async function openCart(invoiceIds: readonly (number | string)[]): Promise<void> {
    if (!isOpen()) return tell()
    // Whatever happens on the way there, the order stands and may not look like a failed one.
    await router.push(`/cart/${invoiceIds.map(encodeURIComponent).join(',')}`).catch(tell)
  }
}
