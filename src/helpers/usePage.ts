import { watchEffect } from 'vue'
import { type Trail, useSiteStore } from '@/stores/site.store'

interface Page {
  heading: string
  /** The window's title, if it isn't the heading. */
  title?: string
  /** Pairs of route path and label; the last one is the screen itself. */
  trail: Trail
}

/** Tells the layout what stands around this screen, and tells it again when the data or the language changes. */
export function usePage(page: () => Page): void {
  const site = useSiteStore()
  watchEffect(() => {
    const { heading, title = heading, trail } = page()
    site.setPageHeading(heading)
    site.setTitle(title)
    site.setBreadcrums(trail)
  })
}
