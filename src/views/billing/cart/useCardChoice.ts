import { computed, ref, watch } from 'vue'
import { isYes } from '@/helpers/isYes'
import { perform, useServerAction } from '@/helpers/portal/useServerAction'
import { useAccountStore } from '@/stores/account.store'
import { useCardQueue } from '../cards/cardQueue.store'
import { placeOf } from '../cards/storedCards'
import type { StoredCards } from '../cards/useStoredCards'
import type { Cart } from './useCart'

/**
 * Which card pays, and whether it does so unasked. The portal charges the card that it was told last, not the one on the
 * screen: before a payment, `confirm` makes sure that they are the same. One per shown cart, however often its cards are drawn.
 */
export function useCardChoice(cart: Cart, { cards, primaryCc, savePaymentMethod, reload }: StoredCards) {
  const account = useAccountStore()
  const queue = useCardQueue()
  const log = { failed: 'update payment method failed' }

  const selectedCc = ref(primaryCc.value ?? 0)
  /** The card that the portal has named or confirmed since this cart opened, and how many choices had gone out by then. */
  let known: { index: number | null; choices: number } | null = null

  // With the account's record the places of the cards may change.
  watch(cards, (now, before) => {
    const chosen = before.find(({ index }) => index === selectedCc.value)
    selectedCc.value = (chosen && placeOf(now, chosen)) ?? primaryCc.value ?? 0
    // A choice, also one of another screen or one whose answer was lost, can overtake the record: it counts before the first only.
    known = { index: primaryCc.value, choices: 0 }
  })

  const isKnown = () => known?.index === selectedCc.value && known.choices === queue.choices

  /** Resolves false when it has told a failure. */
  function updatePaymentMethod(index: number): Promise<boolean> {
    const record = account.data
    const request = savePaymentMethod({ payment_method: `cc${index}` })
    const { choices } = queue
    return perform(() => request, {
      done: () => { if (account.data === record) known = { index, choices } },
      undo: () => { if (selectedCc.value === index) selectedCc.value = known?.index ?? primaryCc.value ?? index },
      reload: (isDone) => isDone || reload(),
      log,
    })
  }

  const switching = useServerAction()
  const wanted = ref(false)

  function toggleAutoCharge(): void {
    wanted.value = !cart.ccAuto.value
    void switching.run(() => savePaymentMethod({ cc_auto: Number(wanted.value) }), {
      finish: () => cart.learnAutoCharge(wanted.value),
      done: () => undefined,
      // From the account: a load of the cart would choose all invoices again.
      reload: async (isDone) => { if (!isDone && await reload()) cart.learnAutoCharge(isYes(account.data.cc_auto)) },
      log,
    })
  }

  return {
    selectedCc,
    updatePaymentMethod,
    /** Whether the portal will charge the card on the screen. */
    isKnown,
    confirm: async () => isKnown() || updatePaymentMethod(selectedCc.value),
    /** The customer's wish while it is being saved; after that, what the portal holds. */
    autoCharge: computed(() => (switching.busy.value ? wanted.value : cart.ccAuto.value)),
    isSwitching: switching.busy,
    toggleAutoCharge,
  }
}

export type CardChoice = ReturnType<typeof useCardChoice>
