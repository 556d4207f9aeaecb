import { apiUrl } from '@/helpers/apiUrl'
import { api } from '@/helpers/fetchWrapper'
import { readWords } from '@/helpers/fieldsOf'
import { popup } from '@/helpers/popup'
import { useDraft } from '@/helpers/useDraft'
import { useServerAction } from '@/helpers/useServerAction'
import type { AccountRecord } from '@/stores/accountRecord'
import { useAccount } from './useAccount'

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
  const account = useAccount()
  const draft = useDraft(() => fields(account.data))
  const { busy, run } = useServerAction()

  async function save(): Promise<void> {
    if (!account.isLoaded) return
    // The customer may type on while the request runs.
    const sent = fields(Object.assign({}, account.data, draft))
    await run(() => api.post(apiUrl(['affiliate', resource]), body(sent)).then(readWords), {
      wait: 'Please wait!',
      finish: () => Object.assign(account.data, sent),
      done: ({ text }) => popup.success(`Success${text}`),
      reload: () => account.load(),
      log,
    })
  }

  return { account, draft, busy, save }
}
