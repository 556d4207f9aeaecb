import { computed } from 'vue'
import { useReload } from '@/helpers/portal/useLoad'
import { useIsOpen } from '@/helpers/useIsOpen'
import { useAccountStore } from '@/stores/account.store'

/** The account store, loaded unless its record is there. A failure is told. */
export function useAccount() {
  const account = useAccountStore()
  const isOpen = useIsOpen()
  const wasCurrent = account.isLoaded && !account.loading && account.error === null
  const { loaded, reload } = useReload(() => account.$id, account, account.load)
  if (!wasCurrent) void reload()

  return {
    account,
    /** Whether the record has been the portal's since the screen opened. A later failure doesn't take that back: what is typed can still be sent. */
    isReady: computed(() => wasCurrent || loaded.value),
    /** Works for a screen that was left, too: the next one starts from the record. */
    reload: () => (isOpen() ? reload() : account.load()),
  }
}
