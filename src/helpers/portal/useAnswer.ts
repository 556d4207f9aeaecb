import { type MaybeRefOrGetter, onScopeDispose, reactive, shallowReadonly, type ShallowRef, shallowRef, toRef, toValue, watch } from 'vue'
import { useIsOpen } from '../useIsOpen'
import type { ConsoleLines } from './consoleLine'
import { loader, loadState, type Request } from './loader'
import { openPopup, popup } from './popup'
import { useReload } from './useLoad'
import type { LoadFailurePlace } from './useLoadFailure'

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
 * is there and after a failure, which is told. It has the promises of `loader` and `useReload`. `read`, usually a
 * `reader`, sets the answer's odd values right.
 */
export function useAnswer<Answer>(request: MaybeRefOrGetter<Request>, read: (answer: unknown) => Answer, options: Options<Answer> = {}) {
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
    // A pop-up that is open tells how an action has ended, which matters more.
    const close = wait !== undefined && asked !== null && !openPopup.value ? popup.wait(wait) : undefined
    closeWait = close
    const succeeded = await load(state, asked, (came) => {
      // Before what it covers changes: the keyboard goes on where it was.
      close?.()
      const now = read(came)
      if (!isOpen()) return
      answer.value = now
      loaded?.(now)
    })
    close?.()
    if (!succeeded && !keep) answer.value = null
    return succeeded
  }, failed)

  watch(subject, () => {
    if (!keep) answer.value = null
    void reload()
  }, { immediate: true })
  onScopeDispose(() => closeWait?.())

  return { answer: shallowReadonly(answer), loading: toRef(() => state.loading), problem, reload }
}
