import type { RouterScrollBehavior } from 'vue-router'

/** What a screen shows often comes a moment later. Resolves false when it doesn't come, or the customer has scrolled meanwhile. */
async function comes(isThere: () => boolean): Promise<boolean> {
  const [start, deadline] = [scrollY, performance.now() + 3000]
  while (!isThere()) {
    await new Promise(requestAnimationFrame)
    if (scrollY !== start || performance.now() > deadline) return false
  }
  return true
}

/** How much of a sub-screen tells that it has opened, and the header that lies over the page. */
const [heading, header] = [120, 70]

/**
 * A new screen starts at its top, but a sub-screen of a service has to be in sight. Back and Forward return to where one was,
 * and what stands behind the "?", such as a page or a filter, moves nothing.
 */
export const scrollBehavior: RouterScrollBehavior = async (to, from, saved) => {
  if (to.path === from.path) return false
  if (saved) return (await comes(() => document.documentElement.scrollHeight - innerHeight >= saved.top)) && saved
  scrollTo({ top: 0, behavior: 'instant' })
  const { link } = to.params
  if (!link) return false
  const screen = () => document.querySelector(`[data-link="${String(link)}"]`)
  if (!(await comes(() => screen() !== null))) return false
  const top = screen()?.getBoundingClientRect().top ?? 0
  return top + heading > innerHeight && { top: top - header }
}
