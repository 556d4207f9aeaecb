import { ref } from 'vue'

const changes = ref(0)

/** How many actions the portal has answered: what was asked for before the last one may lack what it has changed. It can be watched. */
export const changeCount = (): number => changes.value

export function portalHasChanged(): void {
  changes.value++
}
