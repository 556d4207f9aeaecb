import { onScopeDispose, readonly, ref } from 'vue'
import { useRouter } from 'vue-router'
import { useIsOpen } from '@/helpers/useIsOpen'

/**
 * The steps of an order. Each has an entry in the browser's history, so that Back returns to the step before, with all that was
 * typed. What Forward would lead to may have changed since: there, as anywhere else, the order begins at its first step.
 */
export function useSteps<Step extends string>(first: Step) {
  const router = useRouter()
  const isOpen = useIsOpen()
  const step = ref<Step>(first)
  /** The steps after the first one, by the marks of their entries. */
  let taken: { step: Step; mark: number }[] = []

  onScopeDispose(router.afterEach((_to, _from, failure) => {
    if (failure) return
    taken = taken.slice(0, taken.findIndex(({ mark }) => mark === history.state?.orderStep) + 1)
    step.value = taken.at(-1)?.step ?? first
  }))

  return {
    step: readonly(step),

    /** A customer who has left the order before its check was answered stays on the next screen. */
    goOn(next: Step): void {
      if (!isOpen()) return
      const mark = Date.now()
      taken.push({ step: next, mark })
      step.value = next
      void router.push({ path: router.currentRoute.value.fullPath, force: true, state: { orderStep: mark } })
    },

    /** As the browser's Back. The second click of a double click comes before its entry has changed, and must not leave the order. */
    goBack(): void {
      if (taken.at(-1)?.mark === history.state?.orderStep && taken.pop()) router.back()
    },
  }
}
