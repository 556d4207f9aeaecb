import { createPinia, type Store } from 'pinia'
import { leaveSession } from '@/helpers/portal/session'

const stores = new Set<Store>()

export const pinia = createPinia()
pinia.use(({ store }) => {
  stores.add(store)
})

/** Nothing of the last customer may show in the next session: every sign-in starts from fresh stores. */
export function resetStores(): void {
  leaveSession()
  for (const store of stores) store.$reset()
}
