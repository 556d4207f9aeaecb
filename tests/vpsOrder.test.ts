import type { Page } from '@playwright/test'
import { expect, test } from './portal'

const password = 'Correct-horse-7'
const dialog = (page: Page) => page.getByRole('dialog').or(page.getByRole('alertdialog'))
const next = (page: Page) => page.getByRole('button', { name: 'Continue' })
const place = (page: Page) => page.getByRole('button', { name: 'Place Order' })
const agree = (page: Page) => page.getByLabel('I have read the terms above and I agree.')
const row = (page: Page, name: string) => page.getByRole('row', { name })

async function open(page: Page): Promise<void> {
  await page.goto('#/vps/order')
  await expect(page.getByLabel('OS Version')).toHaveValue('ubuntu-24.04-lts')
}

test('a customer orders a server with a coupon and sees one price all the way to the invoice', async ({ page, portal }) => {
  const lines: string[] = []
  page.on('console', (line) => lines.push(line.text()))
  const servers = portal.sample.services.vps ?? []
  const before = servers.length

  await open(page)
  await page.getByRole('button', { name: 'DirectAdmin' }).click()
  await page.getByLabel('Slices').selectOption('3')
  await page.getByLabel('Hostname').fill('shop.example.com')
  await page.getByLabel('Root Password').fill('weak')
  // The box of rules would cover the field's own note.
  await expect(page.locator('#pr-box')).toHaveCount(0)
  await page.getByLabel('Root Password').fill(password)
  await page.getByLabel('Coupon Code').pressSequentially('SAVE20')
  await expect(row(page, 'Coupon Discount')).toContainText('20% Off')
  await expect(row(page, 'DirectAdmin')).toContainText('$8')
  await expect(row(page, 'Total')).toContainText('$22.40')
  await expect(page.getByRole('status').filter({ hasText: '$' })).toHaveText('$22.40')
  await next(page).click()

  await expect(row(page, 'KVM Linux VPS Slice')).toContainText('$4.8')
  await expect(row(page, 'Operating System')).toContainText('AlmaLinux 10')
  await expect(row(page, 'Coupon Used')).toContainText('SAVE20')
  await expect(row(page, 'Total')).toContainText('$22.4')
  await expect(page.getByText('every month at $22.4 until canceled')).toBeVisible()
  await expect(place(page)).toBeDisabled()
  await agree(page).check()
  await place(page).dblclick()

  await expect(page).toHaveURL(/#\/(cart\/\d+)?$/)
  expect(portal.sent('POST vps/order')).toEqual([{
    serviceType: 32, slices: 3, vpsPlatform: 'kvm', location: 1, osVersion: 'almalinux-10', osDistro: 'almalinux',
    hostname: 'shop.example.com', coupon: 'SAVE20', rootpass: password, curSsd: 0, curControl: 'da', period: 1,
  }])
  expect(portal.sample.invoices[0]).toMatchObject({ module: 'vps', amount: 22.4 })
  expect(servers).toHaveLength(before + 1)
  expect(servers.at(-1)).toMatchObject({ vps_hostname: 'shop.example.com', repeat_invoices_cost: 22.4 })
  expect(lines.join('\n')).toContain('vps/order')
  expect(lines.join('\n')).not.toContain(password)
})

test('what the portal corrects is what is confirmed, at its price, and ordered', async ({ page, portal }) => {
  portal.answer('PUT vps/order', {
    slices: '2', location: '2', os: 'fedora', version: 'fedora-43', period: 1, service_type: 32,
    slice_cost: '5.50', service_cost: '11.00', monthly_service_cost: '13.00',
  })
  await open(page)
  await page.getByRole('button', { name: 'cPanel' }).click()
  await page.getByLabel('Slices').selectOption('4')
  await next(page).click()
  await expect(row(page, 'KVM Linux VPS Slice')).toContainText('$5.50')
  await expect(row(page, 'VPS Location')).toContainText('Los Angeles')
  await expect(row(page, 'Slices')).toContainText('2')
  await expect(row(page, 'Total')).toContainText('$31')
  await expect(page.getByText('at $33 until canceled')).toBeVisible()

  portal.answer('POST vps/order', { success: false, message: 'No address is left.' })
  await agree(page).check()
  await place(page).click()
  await expect(dialog(page)).toContainText('Got error No address is left.')
  await dialog(page).getByRole('button', { name: 'Close' }).click()
  expect(portal.sent('POST vps/order')).toMatchObject([{ slices: 2, location: '2', osDistro: 'fedora', osVersion: 'fedora-43' }])

  await page.getByRole('button', { name: 'Edit' }).click()
  await expect(page.getByLabel('OS Distribution')).toHaveValue('almalinux')
  await expect(row(page, 'Total')).toContainText('$32.00')
  await next(page).click()
  await expect(agree(page)).toBeChecked()
})

for (const [name, answer, status] of [
  ['refused', { continue: '0', errors: ['The host name is taken.', 'Choose another.'] }, 200],
  ['failed', { message: 'The host name is taken.' }, 500],
] as const) {
  test(`a ${name} check tells why and keeps what was typed`, async ({ page, portal }) => {
    portal.answer('PUT vps/order', answer, { status })
    await open(page)
    await page.getByLabel('Hostname').fill('taken.example.com')
    await page.getByLabel('Root Password').fill(password)
    await page.getByLabel('Slices').selectOption('5')
    await page.getByLabel('Root Password').press('Enter')
    await expect(dialog(page)).toContainText('Got error The host name is taken.')
    await dialog(page).getByRole('button', { name: 'Close' }).click()
    await expect(page.getByLabel('Root Password')).toBeFocused()
    await expect(page.getByLabel('Hostname')).toHaveValue('taken.example.com')
    await expect(page.getByLabel('Root Password')).toHaveValue(password)
    await expect(page.getByLabel('Slices')).toHaveValue('5')
    await expect(next(page)).toBeEnabled()
  })
}

test('a server is confirmed only at costs that the portal names', async ({ page, portal }) => {
  portal.answer('PUT vps/order', { continue: true, service_cost: 6 })
  await open(page)
  await next(page).click()
  await expect(dialog(page)).toContainText('The portal names no price')
  await page.keyboard.press('Escape')
  await expect(next(page)).toBeEnabled()
})

test('a form that a confirmation of hours ago leads back to shows the price of now', async ({ page, portal }) => {
  await open(page)
  await page.getByLabel('Root Password').fill(password)
  await next(page).click()
  await agree(page).check()
  portal.answer('GET vps/order', { vpsSliceKvmLCost: 9, templates: { kvm: { ubuntu: { 'ubuntu-24.04-lts': '24.04 LTS' } } } })
  await page.clock.setFixedTime(await page.evaluate(() => Date.now()) + 2 * 3_600_000)
  await place(page).click()
  await expect(dialog(page)).toContainText('its price may have changed')
  await page.keyboard.press('Escape')
  await expect(row(page, 'Total')).toContainText('$9.00')
})

test.describe('in French', () => {
  test.use({ locale: 'fr' })

  test('a price is shown as the portal wrote it, and the month in the customer\'s language', async ({ page, portal }) => {
    portal.answer('PUT vps/order', { continue: true, slice_cost: '12.50', service_cost: '12.50', monthly_service_cost: '12.50' })
    await page.goto('#/vps/order')
    await page.locator('form [type=submit]').click()
    await expect(row(page, 'Total')).toContainText('$12.50')
    await expect(page.getByText('chaque mois (1 mois) au prix de $12.50')).toBeVisible()
  })
})

test('the form can be used before the portal has told what it offers', async ({ page, portal }) => {
  const release = portal.hold('GET vps/order')
  await page.goto('#/vps/order')
  await expect(row(page, 'Total')).toContainText('$0.00')
  await expect(page.getByLabel('OS Distribution').getByRole('option')).toHaveText(['Windows (only on HyperV)'])
  await page.getByRole('button', { name: 'Windows' }).click()
  await expect(page.getByLabel('OS Version')).toHaveValue('Windows2022')
  await expect(row(page, 'Total')).toContainText('$12.00')
  await expect(next(page)).toBeDisabled()
  release()
  await expect(row(page, 'Total')).toContainText('$20.00')
  await expect(page.getByLabel('OS Version')).toHaveValue('Windows2022')
  await expect(next(page)).toBeEnabled()
})

test('a customer orders a rapid-deploy server', async ({ page, portal }) => {
  await page.goto('#/qs/order')
  await expect(page.getByRole('radio').first()).toBeChecked()
  await expect(row(page, 'Total')).toContainText('$89.00')
  await page.getByText('AMD EPYC 7443P').click()
  await expect(row(page, 'Total')).toContainText('$189.00')
  await page.getByLabel('OS Distribution').selectOption('AlmaLinux')
  await expect(page.getByLabel('OS Version')).toHaveValue('almalinux-9')
  await page.getByLabel('Root Password').fill(password)
  await next(page).click()
  await expect(row(page, 'Operating System')).toContainText('AlmaLinux 9')
  await expect(row(page, 'Total')).toContainText('$189.00')

  await place(page).click()
  await expect(dialog(page)).toContainText('Got error Please agree to the offer terms.')
  await dialog(page).getByRole('button', { name: 'Close' }).click()
  await agree(page).check()
  await place(page).click()
  await expect(page).toHaveURL(/#\/(cart\/\d+)?$/)
  const order = { template: 'almalinux-9', hostname: '', password, server: '124' }
  expect(portal.sent('POST qs/order')).toEqual([{ ...order, tos: false }, { ...order, tos: true }])
  expect(portal.sample.invoices[0]).toMatchObject({ module: 'quickservers', amount: 189 })
})

test('a rapid-deploy server without a price can\'t be ordered, but one that is free can', async ({ page, portal }) => {
  const server_details = { 7: { cpu: 'Xeon', cost: null }, 8: { cpu: 'EPYC', cost: 0 } }
  portal.answer('GET qs/order', { server_details, qs_id: 7, templates: { Ubuntu: [[['24.04 LTS', 'ubuntu-24.04-lts']]] } })
  await page.goto('#/qs/order')
  await expect(page.getByRole('alert')).toContainText('names no price')
  await expect(next(page)).toBeDisabled()
  await page.getByLabel('Root Password').press('Enter')
  await page.getByText('EPYC').click()
  await next(page).click()
  await expect(place(page)).toBeVisible()
})

test('nothing is placed once its price is gone', async ({ page, portal }) => {
  await page.goto('#/qs/order')
  await next(page).click()
  portal.answer('POST qs/order', '<h1>Gateway Timeout</h1>', { status: 504 })
  await place(page).click()
  await expect(dialog(page)).toContainText('look before you repeat it')
  await page.keyboard.press('Escape')
  portal.answer('GET qs/order', { message: 'Busy' }, { status: 500 })
  await page.goto('#/qs/order?again')
  await expect(next(page)).toBeDisabled()
})

test('an order is placed only when the portal says so, and without its word nobody knows', async ({ page, portal }) => {
  await page.goto('#/qs/order')
  await next(page).click()
  for (const [answer, status, told] of [
    [{ continue: true, success: false, iids: [7], message: 'Just sold.' }, 200, /Got error Just sold\.(?!.*look before)/],
    ['<h1>Gateway Timeout</h1>', 504, /look before you repeat it/],
  ] as const) {
    portal.answer('POST qs/order', answer, { status })
    await place(page).click()
    await expect(page.getByRole('alertdialog')).toContainText(told)
    await page.keyboard.press('Escape')
    await expect(page).toHaveURL(/#\/qs\/order$/)
  }
})

test('a rapid-deploy server that was sold a moment ago isn\'t offered again on the way back', async ({ page, portal }) => {
  await page.goto('#/qs/order')
  await page.getByText('AMD EPYC 7443P').click()
  await next(page).click()
  portal.answer('POST qs/order', { success: false, message: 'This server was sold a moment ago.' })
  portal.answer('GET qs/order', { server_details: { 118: { cpu: 'Intel Xeon', cost: '$89.00' } }, qs_id: 118, templates: {} })
  await place(page).click()
  await expect(dialog(page)).toContainText('sold a moment ago')
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: 'Edit' }).click()
  await expect(page.getByRole('alert')).toContainText('Please choose another one.')
  await expect(next(page)).toBeDisabled()
  await page.getByText('Intel Xeon').click()
  await next(page).click()
  await expect(row(page, 'Total')).toContainText('$89.00')
})

test('an order that names its invoices is placed, also without the flag', async ({ page, portal }) => {
  portal.answer('POST qs/order', { iids: [7], error: 'No mail was sent.' })
  await page.goto('#/qs/order')
  await next(page).click()
  await place(page).click()
  await expect(page).toHaveURL(/#\/cart\/7$/)
})

test('only the portal\'s answer makes rapid-deploy servers sold out', async ({ page, portal }) => {
  portal.answer('GET qs/order', { message: 'Down for maintenance.' }, { status: 500 })
  await page.goto('#/qs/order')
  await expect(next(page)).toBeDisabled()
  await expect(dialog(page)).toBeHidden()
  await expect(page.getByLabel('Select Server')).toBeHidden()

  portal.answer('GET qs/order', { server_details: [], qs_id: null, templates: {} })
  await page.reload()
  await expect(page.getByLabel('Select Server')).toHaveValue('Currently sold out!')
  await expect(next(page)).toBeDisabled()
})
