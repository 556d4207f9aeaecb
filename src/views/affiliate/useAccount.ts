import { computed } from 'vue'
import { useReload } from '@/helpers/portal/useLoad'
import { useIsOpen } from '@/helpers/useIsOpen'
import { useAccountStore } from '@/stores/account.store'

/** The account store, loaded unless its record is there. A failure is told. */
export function useAccount() {
  const account = useAccountStore()
  const isOpen = useIsOpen()
  const isCurrent = computed(() => account.isLoaded && !account.loading && account.error === null)
  const { reload } = useReload(() => account.$id, account, account.load)
  if (!isCurrent.value) void reload()

  return {
    account,
    /** Whether the record is what the portal holds, as far as it has said. */
    isCurrent,
    /** Works for a screen that was left, too: the next one starts from the record. */
    reload: () => (isOpen() ? reload() : account.load()),
  }
}
