/*
 * Checks the pages of a customer's servers: power control of the machines, bandwidth graphs,
 * reverse DNS and IPMI access. The tests work on sample servers 80, 81 and 82, which differ in
 * what they have, and compare the screen with the requests that the portal fixture recorded. Held
 * or replaced answers bring about states that would otherwise pass too quickly or not occur, such
 * as a half-loaded page or a timeout. Several tests go back or reload to prove that a change
 * outlasts the page that made it.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './portal'

/**
 * Accepts either role, for tests that care about the text and not about whether it is told as a
 * failure.
 */
const dialog = (page: Page) => page.getByRole('dialog').or(page.getByRole('alertdialog'))
const row = (page: Page, name: string) => page.getByRole('row', { name })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

/** In place of the customer's own, which must not come in between. */
async function typeAddress(page: Page, ip: string): Promise<void> {
  const field = page.getByLabel('Your IP Address')
  await expect(field).not.toBeEmpty()
  await field.fill(ip)
}

test('one asset is switched off by keyboard, and is off on coming back', async ({ page, portal }) => {
  await page.goto('#/servers')
  await page.getByRole('link', { name: 'atlas.example.net' }).click()
  await expect(row(page, 'node3').getByRole('cell', { name: 'Unknown', exact: true })).toBeVisible()
  await expect(row(page, 'node4')).toContainText('UnknownNo Lease')

  await row(page, 'node2').getByRole('button', { name: 'Toggle Dropdown' }).press('Enter')
  // Checks the order of the menu along with its use by keyboard. The fourth Tab leaves the focus
  // on Off, which is what Enter then presses.
  for (const entry of ['Cycle', 'Reset', 'On', 'Off']) {
    await page.keyboard.press('Tab')
    await expect(page.locator(':focus')).toHaveText(entry)
  }
  await page.keyboard.press('Enter')
  await expect(page.getByRole('heading')).toHaveText('node2.atlas.example.net is off')
  await page.goBack()

  await expect(row(page, 'node2').getByRole('cell', { name: /^Off/ })).toBeVisible()
  // The neighbouring asset has to stay on, so switching one off must not touch the other.
  await expect(row(page, '3800').getByRole('cell', { name: /^On/ })).toBeVisible()
  // One request in total and one with this exact query mean that they are the same, and that going
  // back didn't repeat the action.
  expect(portal.sent('GET /view_server')).toHaveLength(1)
  expect(portal.sent('GET /view_server?id=80&asset=3801&link=ipmi_power&action=off')).toHaveLength(1)
})

test('in a narrow window, a machine and its power menu are in sight', async ({ page }) => {
  // So tall that height can't put anything out of sight, which leaves the width as what is tested.
  await page.setViewportSize({ width: 400, height: 3000 })
  await page.goto('#/servers/80')
  await expect(row(page, 'node2').getByRole('cell', { name: 'Hostname' })).toBeInViewport({ ratio: 1 })
  await expect(row(page, 'node2').getByRole('button', { name: 'Toggle Dropdown' })).toBeInViewport({ ratio: 1 })
})

test('the power menu names its machine where a narrow window has scrolled the name away', async ({ page }) => {
  await page.setViewportSize({ width: 600, height: 700 })
  await page.goto('#/servers/80')
  await row(page, 'node2').getByRole('button', { name: 'Toggle Dropdown' }).click()
  await expect(page.locator(':popover-open').getByText('node2.atlas.example.net')).toBeInViewport({ ratio: 1 })
})

test('the power menu stays by its machine where the browser doesn\'t place it', async ({ page }) => {
  // Runs before the page's own scripts. The false answer makes the page believe that placement is
  // unsupported, and the style sheet takes away the placement that the browser would still do.
  // Without both, the fallback wouldn't be what is measured.
  await page.addInitScript(() => {
    CSS.supports = () => false
    const styles = new CSSStyleSheet()
    styles.replaceSync('[popover] { position-area: none !important; position-try: none !important }')
    document.adoptedStyleSheets = [styles]
  })
  await page.setViewportSize({ width: 400, height: 700 })
  await page.goto('#/servers/80', { waitUntil: 'networkidle' })
  const toggle = row(page, 'node2').getByRole('button', { name: 'Toggle Dropdown' })
  await toggle.click()
  await expect(page.locator(':popover-open').getByText('Soft Reboot')).toBeInViewport({ ratio: 1 })

  // Moves the machine while its menu is open, so placing the menu once on opening isn't enough.
  await page.evaluate(() => scrollBy({ top: 100, behavior: 'instant' }))
  // Adds the distance between the right edges to the smaller gap below or above the button, as the
  // menu may open either way. Right edges 2 pixels apart and a gap of 1 give 3, which passes. The
  // menu has to follow its button directly in the document to be found.
  await expect.poll(() => toggle.evaluate((button) => {
    const { top, right, bottom } = button.getBoundingClientRect()
    const menu = button.nextElementSibling?.getBoundingClientRect()
    return menu && Math.abs(menu.right - right) + Math.min(Math.abs(menu.top - bottom), Math.abs(menu.bottom - top))
  })).toBeLessThan(5)
})

test('the next server shows nothing of the one before, and only what it has', async ({ page, portal }) => {
  await page.goto('#/servers/80')
  await expect(row(page, 'node2')).toBeVisible()
  const answer = portal.hold('GET servers/81')
  await page.goto('#/servers/81')
  await expect(page.getByRole('heading', { name: 'View Server 81' })).toBeVisible()
  // Looks for leftovers of server 80 and for values made from nothing, such as a count of 0 or the
  // year 1970 that a zero timestamp gives. The heading is awaited first, so this isn't checked
  // against the old page.
  await expect(page.getByRole('main')).not.toContainText(/atlas|: 0|, 19\d\d/)
  answer()
  await expect(row(page, 'borealis')).toBeVisible()
  await expect(page.getByRole('columnheader', { name: 'Power' })).toBeHidden()
  await expect(page.getByRole('cell', { name: 'Null' })).toBeVisible()

  await page.goto('#/servers/82/ipmi_live')
  await expect(page.getByRole('main')).toContainText('cygnus')
  await expect(page.getByText('What this does?')).toBeHidden()
  // The name is awaited above, so the page has loaded by now, and still it asked nothing about
  // IPMI for a server that doesn't offer it.
  expect(portal.sent('GET servers/82/ipmi_live')).toEqual([])
})

test('the graphs are those of the chosen port, or of the first one', async ({ page, portal }) => {
  // An image that failed or is still loading has a natural width of 0 and is left out, so the
  // lists below match only once all five graphs are really there.
  const graphs = () => page.getByRole('img', { name: 'Bandwidth Graph' })
    .evaluateAll((images: HTMLImageElement[]) => images.filter((image) => image.naturalWidth > 0).map(({ src }) => new URL(src).search))
  const ofPort = (port: number) => ['1d', '1w', '31d', '365d', 'all']
    .map((start) => `?port=${port}&width=1000&graph_start=${start}&graph_end=0&use_variable_sessionid=true&sessionid=sample-session`)

  await page.goto('#/servers/80')
  await row(page, 'edge2').getByRole('link', { name: 'View Bandwidth Graphs' }).click()
  await expect.poll(graphs).toEqual(ofPort(8001))
  await page.getByRole('link', { name: 'Back' }).click()
  await page.getByRole('link', { name: 'Bandwidth Graphs', exact: true }).click()
  await expect.poll(graphs).toEqual(ofPort(8000))
  // Two visits with five periods each make 10, so no graph was fetched twice.
  expect(portal.sent('GET /image_proxy.php')).toHaveLength(10)

  await page.goto('#/servers/82/bandwidth_graph')
  await expect(page.getByText('This graph can\'t be loaded.')).toHaveCount(5)
})

test('reverse DNS names are changed and emptied, and stay', async ({ page }) => {
  await page.goto('#/servers/80/reverse_dns')
  await page.getByLabel('198.18.80.2').fill('mail.example.net')
  await page.getByLabel('198.18.80.3').clear()
  await button(page, 'Update Reverse DNS').click()
  await expect(dialog(page)).toContainText('Success! The reverse DNS names are saved.')
  // Drops what the page itself remembers, so the values below have to come from the portal, the
  // emptied one included.
  await page.reload()
  await expect(page.getByLabel('198.18.80.2')).toHaveValue('mail.example.net')
  await expect(page.getByLabel('198.18.80.3')).toBeEmpty()
})

test('IPMI access is opened, a refusal replaces it, and the console learns nothing', async ({ page, portal }) => {
  const lines: string[] = []
  page.on('console', (line) => lines.push(line.text()))
  await page.goto('#/servers/80/ipmi_live')
  await expect(page.getByLabel('Asset ID')).toHaveValue('3800')
  await typeAddress(page, '198.51.100.7')
  await button(page, 'Submit').click()
  await expect(page.locator('.alert-success')).toContainText('Ipmi-80-key')
  await button(page, 'Email IPMI Credentials').click()
  await expect(dialog(page)).toContainText(/Success\s*The controller answers 198.51.100.7/)
  // Submit and the mail button each sent the address as their whole body.
  expect(portal.sent('POST servers/80/ipmi_live')).toEqual([{ ip: '198.51.100.7' }, { ip: '198.51.100.7' }])

  await page.reload()
  await expect(page.locator('.alert-success')).toContainText('Ipmi-80-key')
  // A refusal with a text takes the place of both the earlier access and the Submit button, while
  // the mail button stays and is tried next.
  await typeAddress(page, 'home')
  await button(page, 'Submit').click()
  await expect(page.locator('.alert-danger')).toHaveText('This is no IP address.')
  await expect(page.locator('.alert-success')).toBeHidden()
  await expect(button(page, 'Submit')).toBeHidden()
  await button(page, 'Email IPMI Credentials').click()
  await expect(page.getByRole('alertdialog')).toContainText('This is no IP address.')
  // Proves that the requests were logged at all. Without it, the check for secrets below would
  // also pass on an empty log.
  expect(lines.join('\n')).toContain('ipmi_live')
  expect(lines.join('\n')).not.toMatch(/Ipmi-80-key|203\.0\.113|Rack-secret/)
})

test('access that was opened stays, however late the portal knows of it, and mailing the credentials shows none', async ({ page, portal }) => {
  portal.answer('GET servers/80/ipmi_live', { text: 'Live access is closed.' })
  await page.goto('#/servers/80/ipmi_live')
  await typeAddress(page, '198.51.100.7')
  await button(page, 'Email IPMI Credentials').click()
  await expect(dialog(page)).toContainText('Success')
  await expect(page.locator('.alert-success')).toHaveCount(0)
  await page.keyboard.press('Escape')
  await button(page, 'Submit').click()
  await expect(page.locator('.alert-success')).toContainText('Ipmi-80-key')
  await page.getByRole('link', { name: 'Back', exact: true }).click()
  await expect(row(page, 'node2')).toBeVisible()
  // The portal still says that access is closed, and it was asked just once, so that answer can't
  // displace the access opened since.
  expect(portal.sent('GET servers/80/ipmi_live')).toHaveLength(1)
})

test('after an IPMI request without an answer, the access is what the portal says, if it says anything', async ({ page, portal }) => {
  const access = page.locator('.alert-success')
  const open = async (ip: string) => {
    await typeAddress(page, ip)
    await button(page, 'Submit').click()
  }
  await page.goto('#/servers/80/ipmi_live')
  await open('198.51.100.7')
  await expect(access).toContainText('answers 198.51.100.7')

  // The request times out, but the portal then reports access for the new address, and that is
  // what has to be shown.
  portal.answer('POST servers/80/ipmi_live', 'Gateway Timeout', { status: 504 })
  portal.answer('GET servers/80/ipmi_live', { public_ip: '203.0.113.80', text: 'Open to 198.51.100.8' })
  await open('198.51.100.8')
  await expect(access).toHaveText('Open to 198.51.100.8')
  await page.keyboard.press('Escape')

  // The reverse case: the request succeeds and the portal's state can't be read, so the text of
  // the answer itself counts.
  portal.answer('POST servers/80/ipmi_live', { public_ip: '203.0.113.80', text: 'Open to 198.51.100.9' })
  portal.answer('GET servers/80/ipmi_live', {}, { status: 500 })
  await open('198.51.100.9')
  await expect(access).toHaveText('Open to 198.51.100.9')
  // Now both fail, as the 500 set above still applies. What was shown for the earlier address may
  // no longer be true, so it has to go.
  portal.answer('POST servers/80/ipmi_live', 'Gateway Timeout', { status: 504 })
  await open('198.51.100.10')
  await expect(access).toBeHidden()
})

// An empty answer counts as a refusal with either status. Unlike one with a text, it leaves the
// form and the typed address in place for another try.
for (const status of [200, 500]) {
  test(`an IPMI refusal without a text (${status}) is told, and the form stays`, async ({ page, portal }) => {
    portal.answer('POST servers/80/ipmi_live', {}, { status })
    await page.goto('#/servers/80/ipmi_live')
    await typeAddress(page, '198.51.100.7')
    await button(page, 'Submit').click()
    await expect(page.getByRole('alertdialog')).toContainText('gave no reason')
    await expect(page.getByLabel('Your IP Address')).toHaveValue('198.51.100.7')
  })
}
