import { onScopeDispose } from 'vue'

/** Tells a late answer whether the screen that asked is still there. */
export function useIsOpen(): () => boolean {
  let open = true
  onScopeDispose(() => {
    open = false
  })
  return () => open
}
