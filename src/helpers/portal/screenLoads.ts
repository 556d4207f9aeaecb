import { computed, onScopeDispose, shallowReactive } from 'vue'

const loads = shallowReactive(new Set<() => boolean>())

/** Whether an open screen still waits for something that it shows. The layout says so, for all screens alike. */
export const screenIsLoading = computed(() => [...loads].some((isLoading) => isLoading()))

/** Counts a load among those of the open screens, as long as its own screen is open. */
export function countScreenLoad(isLoading: () => boolean): void {
  loads.add(isLoading)
  onScopeDispose(() => loads.delete(isLoading))
}
