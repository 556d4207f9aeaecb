import { computed } from 'vue'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { api } from '@/helpers/portal/fetchWrapper'
import { readWords } from '@/helpers/portal/fieldsOf'
import { popup } from '@/helpers/portal/popup'
import { useDraft } from '@/helpers/portal/useDraft'
import { useLoad } from '@/helpers/portal/useLoad'
import { useServerAction } from '@/helpers/portal/useServerAction'
import { useAccountStore } from '@/stores/account.store'
import type { AccountRecord } from '@/stores/accountRecord'

interface Setup<Fields> {
  resource: string
  /** What the form edits of the account's record. */
  fields: (record: AccountRecord) => Fields
  /** What is sent, where the portal takes the fields by other names than it gives them. */
  body?: (fields: Fields) => object
  log: string
}

/** A form that saves some of the account's fields through a resource of the affiliate program. */
export function useSetupForm<Fields extends Partial<AccountRecord>>({ resource, fields, body = (same) => same, log }: Setup<Fields>) {
  const account = useAccountStore()
  const { loaded, reload } = useLoad(account, account.load)
  const draft = useDraft(() => fields(account.data))
  const { busy, run } = useServerAction()

  /** A form sends its untouched fields too: from a record that may be out of date, they would undo a newer save. */
  const disabled = computed(() => !loaded.value)

  async function save(): Promise<void> {
    // The customer may type on while the request runs.
    const sent = fields(Object.assign({}, account.data, draft))
    await run(() => api.post(apiUrl(['affiliate', resource]), body(sent)).then(readWords), {
      wait: 'Please wait!',
      finish: () => account.accept(sent),
      done: ({ text }) => popup.success(`Success${text}`),
      suffices: true,
      reload,
      log,
    })
  }

  return { draft, busy, disabled, save }
}
