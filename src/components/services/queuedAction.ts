import { isUnanswered } from '@/helpers/portal/failure'
import { popup } from '@/helpers/portal/popup'
import { i18n } from '@/i18n'
import type { LinkContext } from './useServicePage'

export interface ActionQueue {
  error: unknown
  responseText: string
  queue: (id: number, action: string) => Promise<boolean>
}

/**
 * A link that has the portal do something with a server, such as stopping it, as soon as it is opened. The portal's answer
 * stands in a pop-up, and on the page while its link is open.
 */
export const queuedAction = (store: ActionQueue) => ({
  once: true,
  async run({ id, link, reload }: LinkContext): Promise<string | undefined> {
    if (await store.queue(id, link)) {
      const text = store.responseText || i18n.global.t('common.alerts.success')
      void popup.success(text)
      // The customer may have gone back to the service before the answer came.
      void reload()
      return text
    }
    void popup.failure(store.error, (error) => i18n.global.t('vps.common.gotError', { error }))
    if (isUnanswered(store.error)) void reload()
  },
})
