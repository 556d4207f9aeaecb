import { computed, type Ref, ref, watch } from 'vue'

/**
 * The figures that a screen shows: `opening` until its first request has ended, then those of the answer. Without one
 * there are none, as zeros would pass for the portal's word.
 */
export function useFigures<Figures>({ answer, loading }: { answer: Ref<Figures | null>; loading: Readonly<Ref<boolean>> }, opening: Figures) {
  const isOpening = ref(true)
  watch(loading, () => { isOpening.value = false }, { once: true })
  return computed(() => answer.value ?? (isOpening.value ? opening : null))
}
