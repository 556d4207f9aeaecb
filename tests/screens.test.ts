import { readdirSync } from 'node:fs'
import type { Page, Request } from '@playwright/test'
import { openSession } from '../sandbox/sample'
import { accessFindings } from './accessibility'
import { expect, test } from './portal'
import { isPublic, recordOf, screens } from './routeTable'

/** Values for the parameters to which no link leads. Any other is read from a link on the nearest screen above it. */
const examples: Record<string, string> = {
  ':sessionid': openSession,
  ':ruleId': '1',
  ':invoices': 'SERVICEvps12',
  ':domain': 'example.org',
}

const namespaces = readdirSync('src/locales/en').map((file) => file.replace('.json', ''))
/** Such as "vps.view.package", but not the host "mail.example.org". */
const messageKey = new RegExp(`(?<![\\w./@-])(${namespaces.join('|')})(?![\\w.]*\\.example)(\\.[A-Za-z_]\\w*)+`, 'g')

/** Starts the page anew at an address, and waits until it has drawn what it got and asks for no more. */
async function open(page: Page, address: string): Promise<void> {
  if (page.url() !== 'about:blank') await page.goto('about:blank')
  const requests = new Map<Request, 'running' | 'over'>()
  page.on('request', (request) => requests.set(request, 'running'))
  page.on('requestfinished', (request) => requests.set(request, 'over'))
  page.on('requestfailed', (request) => requests.set(request, 'over'))
  await page.goto(`#${address}`)
  await page.locator('main > div > *').first().waitFor({ state: 'attached' })

  await expect.poll(async () => {
    const over = [...requests.values()].filter((state) => state === 'over').length
    await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestIdleCallback(drawn, { timeout: 500 }))))
    return requests.size - over
  }, { message: `requests that ${address} still waits for`, intervals: [20] }).toBe(0)
}

/** The links of a screen. Every sample portal starts alike, so a worker asks once. */
const knownLinks = new Map<string, string[]>()
async function linksOn(page: Page, address: string): Promise<string[]> {
  if (!knownLinks.has(address)) {
    await open(page, address)
    knownLinks.set(address, await page.locator('main a[href^="#/"]').evaluateAll((links) => links.map((link) => link.getAttribute('href')?.slice(1) ?? '')))
  }
  return knownLinks.get(address) ?? []
}

const isScreen = (address: string) => screens.some(({ record }) => record === recordOf(address))
const nearestScreen = (address: string): string => (isScreen(address) ? address || '/' : nearestScreen(address.replace(/\/[^/]*$/, '')))

/** Fills the parameters of a shape from left to right: "/vps/:id/slices" takes the first id that "/vps" links to. */
async function addressOf(page: Page, shape: string): Promise<string> {
  const [, start, parameter] = shape.match(/^(.*?)\/(:\w+)/) ?? []
  if (start === undefined || parameter === undefined) return shape

  const position = start.split('/').length
  const segmentOf = (path = '') => path.split(/[/?]/)[position]
  // "/tickets/new" is no ticket.
  const fillsIt = (link: string) => link.startsWith(`${start}/`) && segmentOf(recordOf(link))?.startsWith(parameter)
  const value = examples[parameter] ?? segmentOf((await linksOn(page, nearestScreen(start))).find(fillsIt))
  if (!value) throw new Error(`No link on ${nearestScreen(start)} leads to ${start}/${parameter}: give the sample account such a row, or add an example.`)
  return addressOf(page, shape.replace(parameter, value))
}

/** Runs in the page: all that it says, also in what is folded away and to a screen reader. */
function allTexts(): string {
  const textsOf = (element: Element) => [
    ...[...element.childNodes].filter((node) => node instanceof Text).map((node) => node.data),
    ...['title', 'placeholder', 'alt', 'aria-label'].map((attribute) => element.getAttribute(attribute)),
  ]
  return [document.title, ...[...document.querySelectorAll('body :not(script, style)')].flatMap(textsOf)].join('\n')
}

for (const { record, shape } of screens) {
  test.describe(() => {
    test.use({ signedIn: !isPublic(shape) })

    test(`${shape} opens without an error, a bare key or a barrier`, async ({ page, portal }) => {
      // A screen that hands over to a gateway or a control panel stays, to be looked at.
      portal.keepsPage = true

      const address = await addressOf(page, shape)
      expect(recordOf(address), `the record of ${address}`).toBe(record)

      const errors: string[] = []
      page.on('console', (line) => {
        const isOutside = line.text().startsWith('Failed to load resource') && !line.location().url.startsWith(portal.origin)
        if (line.type() === 'error' && !isOutside) errors.push(`${line.text()} (${line.location().url})`)
      })
      await open(page, address)

      expect.soft((await page.evaluate(allTexts)).match(messageKey) ?? [], `bare keys on ${address}`).toEqual([])
      expect.soft(await accessFindings(page), `barriers on ${address}`).toEqual([])
      errors.push(...await page.locator('.alert-banner .alert-danger, dialog[open]:has(.fa-circle-xmark)').allInnerTexts())
      expect.soft(errors, `errors on ${address}`).toEqual([])
    })
  })
}
