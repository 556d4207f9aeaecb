import { readFileSync } from 'node:fs'
import type { Page } from '@playwright/test'
import type axe from 'axe-core'

declare global {
  interface Window { axe: typeof axe }
}

const axeScript = readFileSync('node_modules/axe-core/axe.min.js', 'utf8')
const wcag22aa = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa']

/** What axe-core finds against WCAG 2.2 AA in the page as it stands, a line for each element. It leaves the page dark. */
export async function accessFindings(page: Page): Promise<string[]> {
  // The whole screen in sight: axe-core can't tell the colours of what is scrolled away.
  const height = await page.evaluate(() => Math.max(...[...document.querySelectorAll('html, main')].map((box) => box.scrollHeight + innerHeight - box.clientHeight)))
  await page.setViewportSize({ width: page.viewportSize()?.width ?? 1380, height: Math.min(height, 6000) })
  await page.addStyleTag({ content: '*, ::before, ::after { transition: none !important; animation: none !important }' })
  await page.evaluate(axeScript)

  const findings = (mode: string, runOnly: string[]) => page.evaluate(async ({ mode, runOnly }) => {
    document.documentElement.dataset.bsTheme = mode
    const { violations } = await window.axe.run({ runOnly, resultTypes: ['violations'] })
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html, failureSummary }) => `${mode}, ${id}: ${html} ${failureSummary}`))
  }, { mode, runOnly })

  // The modes differ in nothing but colours.
  return [...await findings('light', wcag22aa), ...await findings('dark', ['color-contrast', 'link-in-text-block'])]
}

/** How many elements of a role a screen reader finds, in sight or not. */
export async function countRead(page: Page, role: string): Promise<number> {
  const reader = await page.context().newCDPSession(page)
  const { nodes } = await reader.send('Accessibility.getFullAXTree')
  await reader.detach()
  return nodes.filter((node) => !node.ignored && node.role?.value === role).length
}
