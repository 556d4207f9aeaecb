import { readonly, ref } from 'vue'
import { useIsOpen } from './useIsOpen'
import { type LoadFailurePlace, useLoadFailure } from './useLoadFailure'

/**
 * Lets a store load what a screen shows of it, and tells when that fails. `loaded` is true once a load of this screen
 * has succeeded. `reload` does nothing once the screen is left.
 */
export function useLoad(store: { error: unknown }, load: () => Promise<boolean>, failed?: LoadFailurePlace) {
  const isOpen = useIsOpen()
  const { problem, tell, forget } = useLoadFailure(failed)
  const loaded = ref(false)

  async function reload(): Promise<boolean> {
    if (!isOpen()) return false
    forget()
    const succeeded = await load()
    if (succeeded) loaded.value = true
    else tell(store.error)
    return succeeded
  }
  void reload()

  return { loaded: readonly(loaded), problem, reload }
}
