import { type MaybeRefOrGetter, readonly, ref, type ShallowRef, shallowRef, toValue, watch } from 'vue'
import { consoleLine, type ConsoleLines } from './consoleLine'
import { api } from './fetchWrapper'
import { openPopup, popup } from './popup'
import { useIsOpen } from '../useIsOpen'
import { type LoadFailurePlace, useLoadFailure } from './useLoadFailure'

/** The address to GET, or another request that changes nothing. Null while there is nothing to ask. */
type Request = string | { method: 'post' | 'put'; url: string; body?: object } | null

interface Options<Answer> {
  /** The answer before stays while another request runs and after a failure. A form needs that, to keep what is typed. */
  keep?: boolean
  /** What a wait dialog says meanwhile. Without it none opens. */
  wait?: string
  /** Follows each answer that counts. */
  loaded?: (answer: Answer) => void
  failed?: LoadFailurePlace
  log?: ConsoleLines
}

/**
 * What a screen asks the portal for: at once, whenever the request changes, and by `reload`. `answer` is null until it
 * is there and after a failure, which is told. Only the newest request counts, and none after the screen was left.
 * `read`, usually a `reader`, sets the answer's odd values right.
 */
export function useAnswer<Answer>(request: MaybeRefOrGetter<Request>, read: (answer: unknown) => Answer, options: Options<Answer> = {}) {
  const { keep, wait, loaded, failed, log } = options
  const isOpen = useIsOpen()
  const { problem, tell, forget } = useLoadFailure(failed)
  const answer: ShallowRef<Answer | null> = shallowRef(null)
  const loading = ref(false)
  let newest = 0
  let closeWait: (() => void) | undefined

  /** Resolves true when its answer has been taken. */
  async function reload(): Promise<boolean> {
    if (!isOpen()) return false
    const turn = ++newest
    const asked = toValue(request)
    forget()
    closeWait?.()
    loading.value = asked !== null
    if (asked === null) return false
    // A pop-up that is open tells how an action has ended, which matters more.
    if (wait !== undefined && !openPopup.value) closeWait = popup.wait(wait)

    const exchange = typeof asked === 'string' ? api.get(asked) : api[asked.method](asked.url, asked.body)
    const [result] = await Promise.allSettled([exchange.then(read)])
    if (turn !== newest) return false
    closeWait?.()
    loading.value = false
    consoleLine(log, result.status === 'fulfilled' ? 'done' : 'failed')
    if (result.status === 'rejected') {
      if (!keep) answer.value = null
      tell(result.reason)
      return false
    }
    if (!isOpen()) return false
    answer.value = result.value
    loaded?.(result.value)
    return true
  }

  watch(() => JSON.stringify(toValue(request)), (_now, _before, onEnd) => {
    if (!keep) answer.value = null
    void reload()
    onEnd(() => closeWait?.())
  }, { immediate: true })

  return { answer, loading: readonly(loading), problem, reload }
}
