import { computed } from 'vue'
import { useI18n } from 'vue-i18n'
import { useLoad } from '@/helpers/portal/useLoad'
import { usePage } from '@/helpers/usePage'
import { useAccountStore } from '@/stores/account.store'

/** Names a screen of the account by a message key. */
export function useAccountPage(title: string): void {
  const { t } = useI18n()
  usePage(() => ({ heading: t(title), trail: [['/home', t('common.breadcrumb.home')], ['', t(title)]] }))
}

/** Loads the account for a screen that changes it. While `disabled`, the record may be the initial one or hours old. */
export function useFreshAccount() {
  const account = useAccountStore()
  const { loaded, reload } = useLoad(account, account.load)
  return { account, reload, disabled: computed(() => !loaded.value) }
}
