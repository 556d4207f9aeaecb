import { ref, shallowRef } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiError } from '@/helpers/failure'
import { fetchWrapper } from '@/helpers/fetchWrapper'
import { moduleLink } from '@/helpers/moduleLink'
import { popup } from '@/helpers/popup'
import { useIsOpen } from '@/helpers/useIsOpen'
import { useOpenCart } from '@/components/services/order/useOpenCart'
import { useServerAction } from '@/helpers/useServerAction'
import { useSiteStore } from '@/stores/site.store'

interface Outcome {
  /** Markup for the customer, under one of two names. */
  message?: string
  text?: string
  /** What the customer has bought by it. */
  invoice?: number | string | null
}

/** The groups of texts of the actions that show a wait dialog. */
type WaitTexts = 'buyIp' | 'changeTimezone' | 'reverseDns' | 'setupVnc'

/** An action screen's own server: its fields, what the portal knows about it, and what the customer asks to be done. */
export function useServer({ id, module }: { id: number; module: string }) {
  const { t } = useI18n()
  const site = useSiteStore()
  const isOpen = useIsOpen()
  const openCart = useOpenCart()
  const { busy, run } = useServerAction()
  const url = (resource: string) => `${site.getBaseUrl()}/${moduleLink(module)}/${id}/${resource}`

  /** A field of the server's row or of its host's, whose names begin alike: "vps_os" or "qs_os". */
  function field(row: Record<string, unknown>, name: string): string {
    return String(row[`${site.getSettings(module)?.PREFIX}_${name}`] ?? '')
  }

  function tellFailure(failure: unknown, texts = 'common') {
    console.log('api failed', failure)
    return popup.failure(failure, (reason) => t(`vps.${texts}.gotError`, { error: reason, message: reason, text: reason }))
  }

  async function get<Answer>(resource: string): Promise<Answer> {
    return readable(await fetchWrapper.get<Answer>(url(resource)))
  }

  /** Asks for what the screen needs. `answer` is null until then, and after a failure, which is told. */
  function load<Answer>(resource: string, take?: (answer: Answer) => void) {
    const answer = shallowRef<Answer | null>(null)
    const loading = ref(true)
    async function reload(): Promise<void> {
      loading.value = true
      try {
        answer.value = await get<Answer>(resource)
        take?.(answer.value)
      } catch (failure) {
        answer.value = null
        // Only the reason: a pop-up about the failure itself would warn of what the request may have done.
        if (isOpen()) void tellFailure(apiError(failure))
      }
      loading.value = false
    }
    void reload()
    return { answer, loading, reload }
  }

  /**
   * Lets the portal act, and tells how that ended. Without a body it is asked by GET. A purchase opens in the cart.
   * Resolves true when the portal has acted and the screen is still open.
   */
  async function submit(action: string, body?: object, texts?: WaitTexts): Promise<boolean> {
    let isDone = false
    async function request(): Promise<Outcome> {
      const outcome = body ? readable(await fetchWrapper.post<Outcome>(url(action), body)) : await get<Outcome>(action)
      // Without the answer, which may name a new password.
      console.log('api success', action)
      isDone = true
      if (outcome.invoice) await openCart([outcome.invoice])
      return outcome
    }
    await run(request, {
      wait: texts && t(`vps.${texts}.pleaseWait`),
      done: texts && (({ text }: Outcome) => popup.success(t(`vps.${texts}.success`, { text: text ?? '' }))),
      failed: (failure) => tellFailure(failure, texts),
    })
    return isDone && isOpen()
  }

  return { busy, field, get, load, submit }
}

/** Nobody can tell from an unreadable answer whether the portal did what it was asked for. */
function readable<Answer>(answer: Answer | null): Answer {
  if (answer === null) throw new SyntaxError('no JSON')
  return answer
}
