import { onScopeDispose, shallowReactive, watchEffect } from 'vue'
import { type Trail, useSiteStore } from '@/stores/site.store'

interface Page {
  /** A sub-screen without one stands under that of its page. */
  heading?: string
  /** The window's title, if it isn't the heading. */
  title?: string
  /** Pairs of route path and label; the last one is the screen itself. */
  trail: Trail
}

/** The open screens that have names, the innermost last. */
const pages = shallowReactive(new Set<() => Page>())

/**
 * Tells the layout what stands around this screen, and tells it again when the data or the language changes. While a
 * sub-screen gives names of its own, they hold.
 */
export function usePage(page: () => Page): void {
  const site = useSiteStore()
  pages.add(page)
  const stop = watchEffect(() => {
    const open = [...pages]
    if (open.at(-1) !== page) return
    const { heading = '', title = heading } = open.map((names) => names()).findLast((names) => names.heading !== undefined) ?? {}
    site.setPageHeading(heading)
    site.setTitle(title)
    site.setBreadcrums(page().trail)
  })
  onScopeDispose(() => {
    stop()
    pages.delete(page)
  })
}
