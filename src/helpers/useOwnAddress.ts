import { computed, toRef } from 'vue'
import { useAccountStore } from '@/stores/account.store'
import { useDraft } from './portal/useDraft'
import { useLoad } from './portal/useLoad'

/**
 * The IP address that a form opens a server to: the customer's own, until they type another one. The portal is asked for it
 * each time, as the laptop may have been in another network yesterday.
 */
export function useOwnAddress() {
  const account = useAccountStore()
  const { loaded, problem } = useLoad(account, account.load)
  const own = computed(() => (loaded.value ? account.ip : ''))
  const draft = useDraft(() => ({ ip: own.value }))

  return {
    ip: toRef(draft, 'ip'),
    /** It is on its way, and none was typed: nothing can be sent yet. */
    isAwaited: computed(() => !loaded.value && !problem.value && !draft.ip),
    isKnown: computed(() => own.value !== ''),
  }
}
