import { computed, type Ref, shallowRef, watch } from 'vue'

/**
 * The figures that a screen shows: it opens with `opening`, and from its first request's end on only an answer counts.
 * Null after a failure and while other figures are asked for, where zeros would pass for the portal's word.
 */
export function useFigures<Figures>({ answer, loading }: { answer: Ref<Figures | null>; loading: Readonly<Ref<boolean>> }, opening: Figures) {
  const placeholder = shallowRef<Figures | null>(opening)
  watch(loading, () => { placeholder.value = null }, { once: true })
  return computed<Figures | null>(() => answer.value ?? placeholder.value)
}
