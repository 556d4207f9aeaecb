/*
 * Drives the two ways of ordering a server in a browser: the configurator, which goes from a CPU
 * through its options to a confirmation, and the order form of a ready-made server. The portal
 * fixture supplies sample data, records requests, and can be told to hold or replace an answer, so
 * the tests compare what the customer sees with what was sent. Tests that end in a purchase share
 * the path from payment to the server list. The others cover refusals, lost answers, going back,
 * offers that have changed and keyboard use.
 */
import type { Page } from '@playwright/test'
import type { ServerOrderConfig } from '../src/views/servers/configurator/orderConfig'
import { accessFindings } from './accessibility'
import { expect, test, type TestPortal } from './portal'

const password = 'Correct-horse-7'
/**
 * Matches the alertdialog role alone. A plain dialog, such as the one thanking for an order, isn't
 * found by this, so a test also proves which kind was shown.
 */
const failure = (page: Page) => page.getByRole('alertdialog')
/**
 * The name is matched as a part of the row's text, so a word from one cell is enough. It has to
 * fit a single row, because an expectation on several matches fails.
 */
const row = (page: Page, name: string) => page.getByRole('row', { name })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const select = (page: Page, cpu: string) => page.getByRole('listitem').filter({ hasText: cpu }).getByRole('button', { name: 'Select' })
const hostname = (page: Page) => page.getByLabel('Server Hostname')
const agree = (page: Page) => page.getByLabel('I have read the terms above and I agree.')

/**
 * Stops just before the order is sent, with hostname and agreement filled in, so that the caller
 * decides when to press Place Order and what the portal answers.
 */
async function openConfirmation(page: Page): Promise<void> {
  await page.goto('#/servers/order')
  await select(page, 'Entry E4').click()
  await button(page, 'Continue').click()
  await hostname(page).fill('new.example.com')
  await agree(page).check()
}

/** From the payment screen of the new server to its row in the list. */
async function payAndFind(page: Page, portal: TestPortal, amount: string): Promise<void> {
  // This wait has to come first: the invoice below is read from the sample once, without retrying,
  // and exists only after the order was answered.
  await expect(page).toHaveURL(/#\/order_needs_payment\/SERVICEservers88$/)
  await expect(page.getByRole('main')).toContainText('To Be Paid$0.00')
  // The amount comes as the text shown on screen and is compared as a number, so '196.00' matches
  // 196 here, while the next line looks for the text with both decimals.
  expect(portal.sample.invoices[0]).toMatchObject({ module: 'servers', service: 88, amount: Number(amount) })
  await expect(row(page, String(portal.sample.invoices[0]?.id))).toContainText(`$${amount}`)
  await page.getByRole('link', { name: /^PrePay \(/ }).click()
  await expect(page).toHaveURL(/\/done$/)
  await page.goto('#/servers')
  await expect(row(page, 'new.example.com')).toContainText('active')
}

test.beforeEach(({ portal }) => {
  // Above the largest amount that is paid here, 292.00, and set anew for each test, so no test
  // depends on what another one spent.
  portal.sample.funds = 1000
})

test('a server is put together, ordered once at the price shown, paid and active', async ({ page, portal }) => {
  const lines: string[] = []
  // Attached before the first navigation, so that messages from loading the page are collected
  // too.
  page.on('console', (line) => lines.push(line.text()))
  await page.goto('#/servers/order')
  await button(page, '8-Cores').click()
  await page.getByRole('dialog', { name: '8-Cores Servers' }).getByRole('button', { name: 'Order' }).click()
  await page.getByLabel('64GB').check()
  await button(page, 'Add 4TB NVMe').click()
  // The 1TB NVMe drive is already chosen when the options open, as the next step can remove it.
  // With the 4TB drive added, both NVMe places are taken and a further one can't be added.
  await expect(button(page, 'Add 1TB NVMe')).toBeDisabled()
  await button(page, 'Remove 1TB NVMe').click()
  await button(page, 'Add 1TB SSD').click()
  // The texts of neighbouring cells are joined without a space: this reads 1/2, 1/2 and 1/4, after
  // one NVMe and one SSD drive are left.
  await expect(row(page, 'Max Drives')).toContainText('1/21/21/4')
  await page.getByLabel('cPanel').check()
  await page.getByLabel('Ubuntu').check()
  // Choosing Ubuntu after cPanel puts the control panel back to None, so DirectAdmin has to be
  // chosen after the system. The order sent below carries that last choice.
  await expect(page.getByLabel('None')).toBeChecked()
  await page.getByLabel('DirectAdmin').check()
  await page.getByLabel('Los Angeles [Setup Time - 5 days]').check()
  await expect(row(page, 'Total')).toContainText('$196.00')
  await button(page, 'Continue').click()

  await expect(row(page, 'NVE - 4TB NVMe')).toContainText('$45.00')
  await expect(row(page, 'Total')).toContainText('$196.00')
  await expect(page.getByText('every month at $196.00 until canceled')).toBeVisible()
  await expect(button(page, 'Place Order')).toBeDisabled()
  await agree(page).check()
  // Agreeing enables the button, but the empty hostname still stops the order. That nothing was
  // sent here shows at the end, where a single POST is found.
  await button(page, 'Place Order').click()
  await expect(hostname(page)).toHaveAccessibleDescription(/Please enter a hostname/)
  await hostname(page).fill('new.example.com')
  await page.getByLabel('Root Password').fill(password)
  // Nothing is typed again after this detour, so the order below also proves that hostname,
  // password and agreement outlast it.
  await button(page, 'Back').click()
  await button(page, 'Continue').click()

  // Keeps the order unanswered until answer() is called. In between, Escape and Enter try to get
  // past the waiting message, and neither may send a second order.
  const answer = portal.hold('POST servers/order')
  await button(page, 'Place Order').click()
  await expect(page.getByText('Please wait!')).toBeVisible()
  await page.keyboard.press('Escape')
  await hostname(page).press('Enter')
  answer()
  await payAndFind(page, portal, '196.00')
  expect(portal.sent('GET servers/order?cpu=58&hd=21')).toHaveLength(1)
  // The list has exactly one entry, which rules out a double order. The comparison is strict about
  // types, so '58' has to be text and 5 a number, and hd holds the two remaining drives in the
  // order they were added.
  expect(portal.sent('POST servers/order')).toEqual([{
    cpu: '58', rootpass: password, servername: 'new.example.com', comment: '', tos: true,
    memory: '2', bandwidth: '3', ips: 5, os: '2', cp: '6', raid: 0, region: 9, hd: [22, 17],
  }])
  expect(lines.join('\n')).not.toContain(password)
})

// Each entry gives the card, the monthly total, the region chosen beforehand and the rows of the
// price table. Both totals are 12.50 above the priced rows, with the 5 IPv4 addresses checked:
// 279.50 becomes 292.00, and 84.00 becomes 96.50.
for (const [card, amount, region, lines] of [
  ['Big Box & More', '292.00', 'Dallas', ['24 cores at 2.6 GHz $279.50', '128GB RAM $0.00', '4 x 16TB SATA $0.00']],
  ['Performance P8 SALE', '96.50', 'New Jersey', ['Performance P8 CPU $84.00', '64GB Memory $0.00']],
] as const) {
  test(`"${card}" is refused with its reason, then ordered, paid and active`, async ({ page, portal }) => {
    await page.goto('#/servers/order')
    await page.getByRole('region', { name: card }).getByRole('link', { name: 'Order Now' }).click()
    await page.getByLabel('5 IPv4 addresses').check()
    await expect(page.getByRole('radio', { name: region })).toBeChecked()
    await expect(page.getByRole('radio', { name: 'Los Angeles' })).toBeDisabled()
    for (const line of lines) await expect(page.getByRole('row', { name: line, exact: true })).toBeVisible()
    await page.getByLabel('Comments').fill('Soon, please')
    await button(page, 'Add to cart').click()
    await expect(failure(page)).toContainText(/The order can't be placed.\s*The hostname needs a period/)
    await button(page, 'Close').click()

    await expect(page.getByLabel('Comments')).toHaveValue('Soon, please')
    await expect(row(page, 'Monthly Total')).toContainText(`$${amount}`)
    await hostname(page).fill('new.example.com')
    // Enter in the field has to send the form just as the button did before.
    await hostname(page).press('Enter')
    await payAndFind(page, portal, amount)
  })
}

// A refusal may come with an error status or with 200 and a list of errors, and both are told
// alike. A 504 without JSON leaves the outcome open, so the message must not claim that the order
// failed.
for (const [name, answer, status, told] of [
  ['refused', { message: 'Sold out.' }, 400, 'Got error Sold out.'],
  ['refused as a success', { errors: ['Sold out.'] }, 200, 'Got error Sold out.'],
  ['lost', 'Gateway timeout', 504, 'may have gone through'],
] as const) {
  test(`a configured order that is ${name} says so and keeps every entry`, async ({ page, portal }) => {
    portal.answer('POST servers/order', answer, { status })
    await openConfirmation(page)
    await button(page, 'Place Order').click()
    await expect(failure(page)).toContainText(told)
    await button(page, 'Close').click()
    await expect(hostname(page)).toHaveValue('new.example.com')
    await expect(button(page, 'Place Order')).toBeEnabled()
  })
}

test('a part that was sold a moment ago isn\'t offered again on the way back', async ({ page, portal }) => {
  await page.goto('#/servers/order')
  // Waiting starts before the click that causes the request. Started afterwards, it could miss a
  // quick answer.
  const answered = page.waitForResponse(/cpu=/)
  await select(page, 'Entry E4').click()
  const offer: ServerOrderConfig = await (await answered).json()
  await page.getByLabel('Los Angeles').check()
  await button(page, 'Continue').click()
  await hostname(page).fill('new.example.com')
  await agree(page).check()
  portal.answer('POST servers/order', { message: 'Los Angeles is full.' }, { status: 400 })
  // Set only now, so that Los Angeles could still be chosen on the first visit. The rest of the
  // offer is the one received before, which leaves the missing region as the sole difference.
  portal.answer('GET servers/order', { ...offer, regions: offer.regions.filter(({ region_name }) => region_name !== 'Los Angeles') })
  await button(page, 'Place Order').click()
  await expect(failure(page)).toContainText('Los Angeles is full.')
  await button(page, 'Close').click()
  await button(page, 'Back').click()
  await expect(page.getByRole('dialog')).toContainText('isn\'t offered any more')
  await expect(page.getByLabel('Los Angeles')).toHaveCount(0)
})

test('who reads in plain words that the order was placed is asked before the next press buys a second server', async ({ page, portal }) => {
  portal.answer('POST servers/order', 'Thank you for your order.')
  await openConfirmation(page)
  await button(page, 'Place Order').click()
  await expect(page.getByRole('dialog')).toContainText('Thank you for your order.')
  await button(page, 'Close').click()
  await button(page, 'Place Order').click()
  await expect(failure(page)).toContainText('it may have been placed')
  // The warning is awaited first, so the count is taken after the second press has had its effect:
  // it asked instead of sending.
  expect(portal.sent('POST servers/order')).toHaveLength(1)
})

test('an answer without a service leads the configurator to the cart, and keeps the other form', async ({ page, portal }) => {
  portal.answer('POST servers/order', {})
  await openConfirmation(page)
  await button(page, 'Place Order').click()
  await expect(page.getByRole('dialog')).toContainText('Your order was sent.')
  await expect(page).toHaveURL(/#\/cart$/)
  await button(page, 'Close').click()

  // Here the form stays open, where the configurator left for the cart after an answer without a
  // service.
  portal.answer('POST servers/order/buy_now_server', { text: 'Try later.' })
  await page.goto('#/servers/order_dedicated?a=4711')
  await button(page, 'Add to cart').click()
  await expect(failure(page)).toContainText(/Try later.*look into your cart/)
  await expect(page).toHaveURL(/order_dedicated/)
})

test('a ready-made server that is refused with the status of a success sends the customer to look into the cart', async ({ page, portal }) => {
  portal.answer('POST servers/order/buy_now_server', { success: false, error: 'The invoice failed.' })
  await page.goto('#/servers/order_dedicated?a=4711')
  await hostname(page).fill('new.example.com')
  await button(page, 'Add to cart').click()
  await expect(failure(page)).toContainText(/The invoice failed.*look into your cart/)
  await expect(hostname(page)).toHaveValue('new.example.com')
})

test('Back leads through the configurator\'s steps, with all that was chosen and typed', async ({ page }) => {
  await page.goto('#/servers/order')
  await select(page, 'Entry E4').click()
  await page.getByLabel('Los Angeles [Setup Time - 5 days]').check()
  await button(page, 'Continue').click()
  await hostname(page).fill('new.example.com')
  // Uses the browser's own Back, so the steps have to be entries in its history: from the
  // confirmation to the options, and from there to the list of CPUs.
  await page.goBack()
  await expect(page.getByLabel('Los Angeles [Setup Time - 5 days]')).toBeChecked()
  await button(page, 'Continue').click()
  await expect(hostname(page)).toHaveValue('new.example.com')
  await page.goBack()
  await expect(button(page, 'Continue')).toBeVisible()
  await page.goBack()
  await expect(select(page, 'Entry E4')).toBeVisible()
})

test('a CPU whose options can\'t be loaded is told, and can be chosen again', async ({ page, portal }) => {
  await page.goto('#/servers/order')
  portal.answer('GET servers/order?cpu=41', { message: 'Out of order.' }, { status: 500 })
  // The second round chooses the same CPU again. Counting requests matters, because the message
  // left from the first round would satisfy the text check by itself.
  for (const times of [1, 2]) {
    await select(page, 'Compact C4').click()
    await expect.poll(() => portal.sent('GET servers/order?cpu=41')).toHaveLength(times)
    await expect(page.getByText('Out of order.')).toBeInViewport()
  }
  await expect(button(page, 'Continue')).toBeHidden()
})

test('a load that is refused with the status of a success doesn\'t pass for an empty offer', async ({ page, portal }) => {
  // Both loads answer with the status of a success and nothing but an error. The second is met on
  // the ready-made form, the first after its dialog leads back to the configurator.
  for (const request of ['GET servers/order', 'GET servers/order/buy_now_server']) portal.answer(request, { error: 'Closed today.' })
  await page.goto('#/servers/order_dedicated?a=4711')
  await expect(failure(page)).toContainText('Closed today.')
  await failure(page).getByRole('button').click()
  await expect(page).toHaveURL(/#\/servers\/order$/)
  await expect(page.getByRole('alert')).toContainText('Closed today.')
})

test('another server in the address starts over, and one that is gone can\'t be ordered', async ({ page, portal }) => {
  await page.goto('#/servers/order_dedicated?c=Starter Box')
  await hostname(page).fill('first.example.com')
  expect(portal.sent('GET servers/order/buy_now_server?c=Starter+Box')).toHaveLength(1)
  // Only the part after # changes, so the browser doesn't reload the page, and the hostname typed
  // for the first server has to be cleared by the application.
  await page.goto('#/servers/order_dedicated?a=4712')
  await expect(row(page, 'Monthly Total')).toContainText('$45.00')
  await expect(hostname(page)).toBeEmpty()

  await page.goto('#/servers/order_dedicated?a=1')
  await expect(failure(page)).toContainText('isn\'t on offer any more')
  await page.keyboard.press('Escape')
  await expect(button(page, 'Add to cart')).toBeHidden()
  // Loads the same address afresh, where the message has to appear again. This time its button is
  // used, which leads to the configurator.
  await page.reload()
  await failure(page).getByRole('button').click()
  await expect(page).toHaveURL(/#\/servers\/order$/)
})

test('the later steps work by keyboard in a narrow window', async ({ page }) => {
  async function expectUsable() {
    await expect(button(page, 'Back')).toBeInViewport()
    // The difference is 0 when no content sticks out sideways, so the narrow window needs no
    // horizontal scrolling.
    expect(await page.locator('main').evaluate((main) => main.scrollWidth - main.clientWidth)).toBe(0)
    expect(await accessFindings(page)).toEqual([])
    await page.setViewportSize({ width: 400, height: 700 })
  }
  await page.setViewportSize({ width: 400, height: 700 })
  await page.goto('#/servers/order')
  await select(page, 'Dual Compute G64').press('Enter')
  await expect(page.getByLabel('32GB')).toBeChecked()
  await page.keyboard.press('Tab')
  await expect(button(page, 'Back')).toBeFocused()
  // The keys go to whatever has the focus, starting from Back, so their order matters. The total
  // proves that they changed the choice.
  for (const key of ['Tab', 'ArrowDown', 'Tab', 'Space']) await page.keyboard.press(key)
  await expect(row(page, 'Total')).toContainText('$1,323.00')
  await button(page, 'Back').focus()
  await expectUsable()

  await button(page, 'Continue').press('Enter')
  await expect(hostname(page)).toBeInViewport()
  await expectUsable()
})
