import { readonly, ref } from 'vue'
import { i18n } from '@/i18n'
import { apiError } from './failure'
import { popup } from './popup'
import { restoreFocus } from './restoreFocus'

interface Outcome<Answer> {
  /** What a wait dialog says while the request runs. Without it none opens. */
  wait?: string
  /** Follows the answer. Without it a pop-up tells the success, in the answer's own words. */
  done?: (answer: Answer) => unknown
  /** Follows a rejection. Without it a pop-up tells the reason. */
  failed?: (failure: unknown) => unknown
}

/**
 * One thing that the customer lets the portal do. Its outcome is always told, and while it runs, a second click sends
 * nothing. What may not be repeated even after the answer, such as an order on its way to the cart, belongs into the
 * request as a whole.
 */
export function useServerAction() {
  const busy = ref(false)

  async function run<Answer>(request: () => Promise<Answer>, outcome: Outcome<Answer> = {}): Promise<void> {
    const { wait, done = tellSuccess, failed = popup.failure } = outcome
    if (busy.value) return
    const focused = document.activeElement
    busy.value = true
    let tell: () => unknown
    try {
      const answer = await (wait === undefined ? request() : popup.during(wait, request()))
      tell = () => done(answer)
    } catch (failure) {
      tell = () => failed(failure)
    }
    busy.value = false
    await restoreFocus(focused)
    await tell()
  }

  return { busy: readonly(busy), run }
}

function tellSuccess(answer: unknown) {
  const { message, text } = apiError(answer)
  return popup.success(message ?? text ?? i18n.global.t('common.alerts.success'))
}
