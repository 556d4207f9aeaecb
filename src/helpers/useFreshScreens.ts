import { onMounted, onUnmounted } from 'vue'
import { closeQuestion, popup } from './portal/popup'
import { refreshScreens } from './portal/useLoad'

/** For so long, what stood on a screen can be taken for what the portal holds. */
const freshFor = 60_000

/**
 * The desktop program only hides its window, and a browser's tab stays open for weeks. Who comes back to it sees what the
 * portal holds by now.
 */
export function useFreshScreens(): void {
  let leftAt = Infinity

  function follow(): void {
    const isInFront = document.visibilityState === 'visible' && document.hasFocus()
    if (!isInFront) leftAt = Math.min(leftAt, Date.now())
    else {
      const wasAway = Date.now() - leftAt >= freshFor
      leftAt = Infinity
      if (!wasAway) return
      // It may name a price or a server of long ago. The click that has brought the window back must not hit what lies below it.
      if (closeQuestion()) setTimeout(popup.wait(), 500)
      refreshScreens()
    }
  }

  onMounted(() => {
    // A tab may have been opened behind another one.
    follow()
    for (const event of ['focus', 'blur', 'visibilitychange']) addEventListener(event, follow)
    // Who opens a laptop is there before its network is, and that refresh has failed without a word.
    addEventListener('online', refreshScreens)
  })
  onUnmounted(() => {
    for (const event of ['focus', 'blur', 'visibilitychange']) removeEventListener(event, follow)
    removeEventListener('online', refreshScreens)
  })
}
