import { computed, ref, toRef } from 'vue'
import { useAccountStore } from '@/stores/account.store'
import { useDraft } from './portal/useDraft'
import { useLoad } from './portal/useLoad'

/**
 * The IP address that a form opens a server to: the customer's own, until they type another one. The portal is asked for it
 * each time, also when the window comes back to the front: the laptop may have been in another network yesterday.
 */
export function useOwnAddress() {
  const account = useAccountStore()
  /** Empty while nobody can tell it. */
  const own = ref('')
  const isAsked = ref(false)
  useLoad(account, async () => {
    isAsked.value = true
    const succeeded = await account.load()
    own.value = succeeded ? account.ip : ''
    isAsked.value = false
    return succeeded
  })
  const draft = useDraft(() => ({ ip: own.value }))

  return {
    ip: toRef(draft, 'ip'),
    /** It is on its way, and no other one was typed: nothing can be sent yet. */
    isAwaited: computed(() => isAsked.value && draft.ip === own.value),
    isKnown: computed(() => own.value !== ''),
  }
}
