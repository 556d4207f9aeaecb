import { readonly, ref } from 'vue'
import { i18n } from '@/i18n'
import { portalHasChanged } from './changes'
import { consoleLine, type ConsoleLines } from './consoleLine'
import { isUnanswered, plainFailure, type ReasonField } from './failure'
import { PlainWords, wordsOf } from './fieldsOf'
import { usePageRecord } from './pageRecord'
import { popup, type Question } from './popup'
import { restoreFocus } from '../restoreFocus'
import { useIsOpen } from '../useIsOpen'

export interface Outcome<Answer> {
  /** Nothing is sent unless the customer confirms it. The dialog stays while the request runs. */
  ask?: Question
  /** What a wait dialog says while the request runs. Without it none opens. */
  wait?: string
  /** Whether the answer says yes, where that shows in a way of its own. Without it, any that `api` lets through does. */
  accepted?: (answer: Answer) => boolean
  /** What belongs to the action after its answer, such as the way to the cart. Until it has ended, nothing is sent again. */
  finish?: (answer: Answer) => unknown
  /** It is done. Without it a pop-up says so, in the answer's own words. */
  done?: (answer: Answer) => unknown
  /** It is refused. Without it a pop-up tells the reason. */
  failed?: (failure: unknown) => unknown
  /** Nobody can tell whether the portal has acted. Without it a pop-up warns of that. */
  unknown?: (failure: unknown) => unknown
  /** Takes back what the screen has shown ahead of the answer, unless the action is done. */
  undo?: () => void
  /** Loads again what the screen shows of it, unless it is refused. Nothing waits for that. */
  reload?: (isDone: boolean) => unknown
  /**
   * The screen shows what the answer says. Nothing is loaded after it: the portal's records may learn of it later, and would
   * take it away again.
   */
  suffices?: boolean
  /** A check or a search: without an answer it has simply failed. */
  changesNothing?: boolean
  /** What stands before the reason in these pop-ups, or makes their whole body of it. */
  lead?: string | ((reason: string) => string)
  /** The field of a refusal that they tell, where it has several: `text` without it. */
  reason?: ReasonField
  log?: ConsoleLines
}

/** Runs an action up to its outcome, and returns what tells that. */
async function attempt<Answer>(request: () => Promise<Answer>, outcome: Outcome<Answer>): Promise<() => Promise<boolean>> {
  const tellFailure = (failure: unknown) => popup.failure(failure, outcome.lead, outcome.reason)
  const { ask, wait, accepted, finish, done, failed = tellFailure, unknown = tellFailure, reload, changesNothing, log } = outcome
  if (ask && !(await popup.ask(ask))) return async () => false

  const close = wait === undefined ? ask && popup.confirmed(ask) : popup.wait(wait)
  try {
    const answer = await request()
    if (accepted && !accepted(answer)) throw answer
    if (!changesNothing) portalHasChanged()
    consoleLine(log, 'done')
    if (answer instanceof PlainWords) return () => tellWords(answer, outcome)
    await finish?.(answer)
    return async () => {
      const told = done ? done(answer) : tellSuccess(answer)
      void reload?.(true)
      await told
      return true
    }
  } catch (failure) {
    consoleLine(log, 'failed')
    outcome.undo?.()
    const isUnknown = isUnanswered(failure) && !changesNothing
    if (isUnknown) portalHasChanged()
    return async () => {
      const told = isUnknown ? unknown(failure) : failed(plainFailure(failure))
      if (isUnknown) void reload?.(false)
      await told
      return false
    }
  } finally {
    close?.()
  }
}

/** Nobody can tell whether plain words refuse. The customer reads them, and nothing builds on a success. */
async function tellWords<Answer>({ text }: PlainWords, { undo, reload }: Outcome<Answer>): Promise<boolean> {
  undo?.()
  void reload?.(false)
  await popup.info(text)
  return false
}

/** In the answer's own words, if it has any. */
function tellSuccess(answer: unknown): Promise<boolean> {
  return popup.success(wordsOf(answer).message || i18n.global.t('common.alerts.success'))
}

/** `run` of `useServerAction`, for an action that no button can repeat, such as that of a link. */
export async function perform<Answer>(request: () => Promise<Answer>, outcome: Outcome<Answer> = {}): Promise<boolean> {
  return (await attempt(request, outcome))()
}

/**
 * One thing that the customer lets the portal do. Its outcome is always told, also after the screen was left: done,
 * refused, or unknown. While it runs, a second click sends nothing. Where the answer matters, the request reads it, as
 * in `api.post(url, body).then(readWords)`: one that can't be read, an empty one too, leaves the outcome unknown.
 */
export function useServerAction() {
  const busy = ref(false)
  const page = usePageRecord()
  const isOpen = useIsOpen()

  /** Resolves when the outcome has been told: true when the action is done. */
  async function run<Answer>(request: () => Promise<Answer>, outcome: Outcome<Answer> = {}): Promise<boolean> {
    if (busy.value) return false
    const focused = document.activeElement
    busy.value = true
    function reload(isDone: boolean): void {
      if (!isDone || !outcome.suffices) new Set([outcome.reload, page.reload]).forEach((load) => load?.(isDone))
      // The screen that shows the same by now knows nothing of the answer.
      else if (!isOpen()) page.reload?.()
    }
    const tell = await attempt(request, { ...outcome, reload })
    busy.value = false
    await restoreFocus(focused)
    return tell()
  }

  return { busy: readonly(busy), run }
}
