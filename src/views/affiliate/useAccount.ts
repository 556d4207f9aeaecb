import { useLoad } from '@/helpers/portal/useLoad'
import { useAccountStore } from '@/stores/account.store'

/** The account store, loaded if no screen has done that yet. A failure is told. */
export function useAccount() {
  const account = useAccountStore()
  useLoad(account, () => account.loadOnce())
  return account
}
