import { ref } from 'vue'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { api, dataApi } from '@/helpers/portal/fetchWrapper'
import { anything, fieldsOf, listOf, mapOf, numberOrText, reader } from '@/helpers/portal/fieldsOf'
import { isYes } from '@/helpers/isYes'
import { popup } from '@/helpers/portal/popup'
import { usePurchase } from '@/helpers/portal/usePurchase'
import type { Outcome } from '@/helpers/portal/useServerAction'
import { useOpenCart } from './useOpenCart'

export type OrderStep = 'orderform' | 'order_confirm'

/** How the answer to an order is read, which differs between the service types. */
export interface Placement {
  /** The flag that says yes when the order is placed. Where an answer has none, its invoices say so. */
  placed?: 'continue' | 'success'
  /** Where its invoices stand. */
  invoices: 'iids' | 'real_iids'
}

export const tellNoPrice = () => popup.error('The portal names no price for this order, so it can\'t be placed.')

type Telling = Pick<Outcome<unknown>, 'wait' | 'failed' | 'lead' | 'log'>

/**
 * What every order screen does with its filled form: it lets the portal check it, has it confirmed, places the order and
 * opens the cart. `segment` is the first path segment of the order's resource, whose `url` also tells what can be ordered.
 */
export function useOrderSteps(segment: string, { placed, invoices }: Placement) {
  const url = apiUrl([segment, 'order'])
  const openCart = useOpenCart()
  const { busy, run, buy } = usePurchase()
  const step = ref<OrderStep>('orderform')
  const log = { failed: 'error:' }

  const invoicesOf = (answer: Record<string, unknown>) => fieldsOf(listOf(numberOrText()), answer[invoices]).filter((id) => id !== '')

  return {
    url,
    step,
    agreed: ref(false),
    busy,

    check: <Answer>(order: object, read: (answer: unknown) => Answer, outcome: Outcome<Answer>, method: 'put' | 'patch' = 'put') =>
      run(() => dataApi[method](url, order).then(read), { log, changesNothing: true, ...outcome }),

    place: (order: object, telling: Telling = {}) =>
      buy(() => api.post(url, order).then(reader(mapOf(anything))), {
        log,
        ...telling,
        accepted: (answer) => isYes((placed && answer[placed]) ?? invoicesOf(answer).length > 0),
        finish: (answer) => openCart(invoicesOf(answer)),
        done: () => undefined,
      }),

    edit: () => { step.value = 'orderform' },
  }
}
