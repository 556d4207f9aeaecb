import { ref, watch } from 'vue'
import { perform } from '@/helpers/useServerAction'
import { findCard } from '../cards/storedCards'
import type { StoredCards } from '../cards/useStoredCards'

/**
 * Which card pays. The portal charges the card that it was told last, not the one on the screen: before a payment,
 * `confirm` makes sure that they are the same.
 */
export function useCardChoice({ cards, primaryCc, savePaymentMethod, reload }: StoredCards) {
  const selectedCc = ref(primaryCc.value ?? 0)
  /** The card that the portal has confirmed last. */
  let confirmed = primaryCc.value
  /** False while a later choice may reach the portal: one whose answer was lost can do so after the account has loaded again. */
  let isCertain = true

  // With the account's record the places of the cards may change.
  watch(cards, (now, before) => {
    const chosen = before.find(({ index }) => index === selectedCc.value)?.card
    selectedCc.value = (chosen && findCard(now, chosen)) ?? primaryCc.value ?? 0
    confirmed = primaryCc.value
  })

  /** Resolves true when the portal will charge this card. */
  async function updatePaymentMethod(index: number): Promise<boolean> {
    isCertain = false
    const isSaved = await perform(() => savePaymentMethod({ payment_method: `cc${index}` }), {
      done: () => {
        confirmed = index
        isCertain = selectedCc.value === index
      },
      undo: () => { if (selectedCc.value === index && confirmed !== null) selectedCc.value = confirmed },
      reload,
      log: { failed: 'update payment method failed' },
    })
    return isSaved && isCertain
  }

  return {
    selectedCc,
    updatePaymentMethod,
    confirm: async () => (isCertain && confirmed === selectedCc.value) || updatePaymentMethod(selectedCc.value),
  }
}
