import { onScopeDispose } from 'vue'

/** For what is drawn on a canvas: no style sheet recolours that when the page turns light or dark. */
export function onThemeChange(redraw: () => void): void {
  const observer = new MutationObserver(redraw)
  observer.observe(document.documentElement, { attributeFilter: ['data-bs-theme'] })
  onScopeDispose(() => observer.disconnect())
}
