import { onScopeDispose } from 'vue'

/** Back from another site, a browser may show the page just as it was left. The screen that is open then hears of it. */
export function onPageRestored(handle: () => unknown): void {
  const listener = ({ persisted }: PageTransitionEvent) => persisted && handle()
  addEventListener('pageshow', listener)
  onScopeDispose(() => removeEventListener('pageshow', listener))
}
