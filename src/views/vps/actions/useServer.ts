import { ref, shallowRef } from 'vue'
import { useI18n } from 'vue-i18n'
import { fetchWrapper } from '@/helpers/fetchWrapper'
import { moduleLink } from '@/helpers/moduleLink'
import { popup } from '@/helpers/popup'
import { useIsOpen } from '@/helpers/useIsOpen'
import { useOpenCart } from '@/helpers/useOpenCart'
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

  /** Asks for what the screen needs. `answer` is null until then, and stays it after a failure, which is told. */
  function load<Answer>(resource: string, take?: (answer: Answer) => void) {
    const answer = shallowRef<Answer | null>(null)
    const loading = ref(true)
    get<Answer>(resource)
      .then((loaded) => {
        answer.value = loaded
        take?.(loaded)
      })
      .catch((failure: unknown) => {
        if (isOpen()) void tellFailure(failure)
      })
      .finally(() => {
        loading.value = false
      })
    return { answer, loading }
  }

  /** Lets the portal act, and tells how that ended. Without a body it is asked by GET. A purchase opens in the cart. */
  function submit(action: string, body?: object, texts?: WaitTexts): Promise<void> {
    async function request(): Promise<Outcome> {
      const outcome = body ? readable(await fetchWrapper.post<Outcome>(url(action), body)) : await get<Outcome>(action)
      // Without the answer, which may name a new password.
      console.log('api success', action)
      if (outcome.invoice) await openCart([outcome.invoice])
      return outcome
    }
    return run(request, {
      wait: texts && t(`vps.${texts}.pleaseWait`),
      done: texts && (({ text }: Outcome) => popup.success(t(`vps.${texts}.success`, { text: text ?? '' }))),
      failed: (failure) => tellFailure(failure, texts),
    })
  }

  return { busy, field, get, load, submit }
}

/** Nobody can tell from an unreadable answer whether the portal did what it was asked for. */
function readable<Answer>(answer: Answer | null): Answer {
  if (answer === null) throw new Error('The portal sent an answer that can\'t be read.')
  return answer
}
