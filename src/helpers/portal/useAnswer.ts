import { computed, type MaybeRefOrGetter, onScopeDispose, reactive, shallowReadonly, type ShallowRef, shallowRef, toRef, toValue, watch } from 'vue'
import { useIsOpen } from '../useIsOpen'
import type { ConsoleLines } from './consoleLine'
import { loader, loadState, type Request } from './loader'
import { openPopup, popup } from './popup'
import { useReload } from './useLoad'
import type { LoadFailurePlace } from './useLoadFailure'

export interface AnswerOptions<Answer> {
  /** The answer to the request before stays until this one's is there, as for a chart whose period changes. */
  keep?: boolean
  /** What a wait dialog says meanwhile. Without it none opens. */
  wait?: string
  /** Follows each answer that counts, also one that nobody has asked for: what the customer chose must stay. */
  loaded?: (answer: Answer) => void
  failed?: LoadFailurePlace
  log?: ConsoleLines
}

/**
 * What a screen asks the portal for: at once, whenever the request changes, and by `reload`. `answer` is null until it is
 * there. A reload that fails is told and leaves it, so that a form keeps what is typed. It has the promises of `loader` and
 * `useReload`. `read`, usually a `reader`, sets the answer's odd values right.
 */
export function useAnswer<Answer>(request: MaybeRefOrGetter<Request>, read: (answer: unknown) => Answer, options: AnswerOptions<Answer> = {}) {
  const { keep, wait, loaded, failed, log } = options
  const isOpen = useIsOpen()
  const answer: ShallowRef<Answer | null> = shallowRef(null)
  const state = reactive(loadState())
  const load = loader(log)
  const subject = () => JSON.stringify(toValue(request))
  let closeWait: (() => void) | undefined

  const { problem, reload } = useReload(subject, state, async () => {
    const asked = toValue(request)
    closeWait?.()
    const { refreshing } = state
    // What isn't a plain address is a question of the customer's, such as a search: it waits to be asked again.
    if (refreshing && typeof asked !== 'string') return false
    // When a pop-up is open already, it tells how an action has ended, which matters more.
    const close = wait !== undefined && asked !== null && !refreshing && !openPopup.value ? popup.wait(wait) : undefined
    closeWait = close
    const succeeded = await load(state, asked, (came) => {
      // First of all: the keyboard goes back to the control that it was on, if the answer leaves that in place.
      close?.()
      const now = read(came)
      if (!isOpen()) return
      answer.value = now
      loaded?.(now)
    })
    close?.()
    return succeeded
  }, failed)

  watch(subject, () => {
    if (!keep) answer.value = null
    void reload()
  }, { immediate: true })
  onScopeDispose(() => closeWait?.())

  return {
    answer: shallowReadonly(answer),
    loading: toRef(() => state.loading),
    /** Whether the answer is the portal's last word: no newer one is on its way, and none has failed to come. */
    isCurrent: computed(() => answer.value !== null && !state.loading && !state.refreshing && !problem.value),
    problem,
    reload,
  }
}
