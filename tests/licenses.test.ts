import type { Page } from '@playwright/test'
import { expect, test } from './portal'

const order = 'POST licenses/order'
const dialog = (page: Page) => page.getByRole('dialog').or(page.getByRole('alertdialog'))
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const box = (page: Page, heading: string) => page.locator('.small-box', { has: page.getByRole('heading', { name: heading, exact: true }) })
const choose = (page: Page, type: string) => page.getByRole('link', { name: `Order Now: ${type}` }).click()
const back = (page: Page) => page.getByRole('link', { name: 'Back', exact: true }).click()
const terms = (page: Page) => page.getByLabel('I have read the terms above and I agree.')
const go = (page: Page, address: string) => page.evaluate((hash) => { location.hash = hash }, address)

test('a customer orders a license, pays the confirmed price in the cart, and has it active', async ({ page, portal }) => {
  portal.sample.funds = 100
  await page.goto('#/licenses/order')
  await choose(page, 'LiteSpeed')
  await expect(page.getByRole('radio', { name: 'VPS' })).toBeChecked()
  await expect(page.getByText('1 worker')).toBeVisible()
  await back(page)
  await choose(page, 'DirectAdmin')
  await expect(page.getByRole('group', { name: 'Package' }).locator('label')).toHaveText(['Lite', 'Standard'])

  await page.getByLabel('IP Address').fill('  ')
  await button(page, 'Continue').click()
  await expect(page.getByLabel('IP Address')).toHaveAccessibleDescription(/Please enter the IP address/)
  await page.getByLabel('IP Address').fill('198.51.100.7')
  await button(page, 'Continue').click()
  await terms(page).check()
  await button(page, 'Edit').click()
  await page.getByRole('radio', { name: 'Standard' }).check()
  await button(page, 'Continue').click()
  await button(page, 'Go Back').click()
  await button(page, 'Continue').click()

  await expect(page.getByRole('row')).toHaveText([/Standard.*\$29\.00/, /198\.51\.100\.7.*1\sMonth\(s\)/, /Total.*\$29\.00/])
  await expect(page.getByText('every month at $29.00')).toBeVisible()
  await terms(page).check()
  await button(page, 'Place Order').click()

  await expect(page).toHaveURL(/#\/cart\/\d+$/)
  await expect(page.getByRole('row', { name: 'DirectAdmin Standard' }).first()).toContainText('$29.00')
  expect(portal.sent(order)).toEqual([{ tos: true, frequency: 1, comment: '', coupon: '', ip: '198.51.100.7', package: '11468' }])
  expect(portal.sent('GET licenses/order')).toHaveLength(1)
  expect(portal.sample.services.licenses?.at(-1)).toMatchObject({ license_id: 24, license_status: 'pending' })

  await page.getByRole('link', { name: /^PrePay/ }).click()
  await expect(page).toHaveURL(/\/done$/)
  expect(portal.sample.funds).toBe(71)
  await page.goto('#/licenses/24')
  await expect(box(page, 'Billing')).toContainText(/\$29\.00.*Status is: active/)
  await expect(box(page, 'Package')).toContainText('198.51.100.7')
})

test('Back and Forward show the step of the address, with a package of its type', async ({ page }) => {
  await page.goto('#/licenses/order')
  await choose(page, 'Parallel Plesk')
  await page.getByRole('radio', { name: 'Web Pro' }).check()
  await page.getByLabel('IP Address').fill('198.51.100.7')
  await button(page, 'Continue').click()
  await page.goBack()
  await expect(page.getByLabel('IP Address')).toHaveValue('198.51.100.7')
  await page.goBack()
  await expect(page.getByRole('link', { name: 'Order Now' })).toHaveCount(6)
  await page.goForward()
  await expect(page.getByRole('radio', { name: 'Web Pro' })).toBeChecked()

  await button(page, 'Continue').click()
  await go(page, '/licenses/order/cpanel')
  await expect(page.getByRole('radio', { name: 'cPanel Premier Server' })).toBeChecked()
  await expect(page.getByLabel('IP Address')).toHaveValue('198.51.100.7')
  await page.goBack()
  await expect(page.getByRole('radio', { name: 'Web Admin' })).toBeChecked()
})

test('a cPanel order leaves the code out, and a refusal keeps the confirmation', async ({ page, portal }) => {
  await page.goto('#/licenses/order/cloudlinux')
  await page.getByLabel('IP Address').fill('198.51.100.7')
  await page.getByLabel('Coupon Code').fill('SAVE20')
  await back(page)
  await choose(page, 'cPanel')
  await expect(page.getByText('Internal use licenses only.')).toBeVisible()
  await expect(page.getByLabel('Coupon Code')).toHaveCount(0)
  await button(page, 'Continue').click()
  await button(page, 'Place Order').click()

  await expect(dialog(page)).toContainText('You must agree to the terms of service.')
  expect(portal.sent(order)).toMatchObject([{ tos: false, coupon: '', package: '10682' }])
  await button(page, 'Close').click()
  await expect(button(page, 'Place Order')).toBeEnabled()
  await expect(page.getByText('Coupon Used')).toHaveCount(0)

  await go(page, '/licenses/order/cloudlinux')
  await button(page, 'Continue').click()
  await expect(page.getByRole('row', { name: 'Coupon Used' })).toContainText('SAVE20')
  await expect(page.getByRole('row', { name: 'Total' })).toContainText('$14.00')
})

test('"Check availability" tells how the check has ended, and submits nothing', async ({ page, portal }) => {
  const line = page.locator('form').getByRole('status')
  async function check(code: string) {
    await page.getByLabel('Coupon Code').fill(code)
    await button(page, 'Check availability').click()
  }
  await page.goto('#/licenses/order/softaculous')
  await page.getByLabel('IP Address').fill('198.51.100.7')
  await check('SAVE20')
  await expect(line).toHaveText('This code applies.')
  await check('NONE')
  await expect(line).toHaveText('This code doesn\'t apply.')

  for (const [code, answer] of Object.entries({ FALSE: false, ZERO: { applies: '0', type: 1, amount: 20 } })) {
    portal.answer('GET /ajax/coupon_info.php', answer)
    await check(code)
    await expect(line).toHaveText('This code doesn\'t apply.')
  }

  portal.answer('GET /ajax/coupon_info.php', {}, { status: 500 })
  await check('MINUS2')
  await expect(line).toContainText('couldn\'t be checked')
  portal.answer('GET /ajax/coupon_info.php', { applies: 1 })
  await button(page, 'Check availability').click()
  await expect(line).toHaveText('This code applies.')
  await expect(page.getByRole('row', { name: 'Total' })).toContainText('$2.50')
})

const priceless = { serviceCategories: { 1: { category_tag: 'cpanel' } }, serviceTypes: { 10682: { services_category: 1, services_buyable: 1, services_hidden: 0 } } }
for (const [answer, status, told] of [
  [{ serviceTypes: [] }, 200, 'No package is offered'],
  [{ message: 'Busy' }, 500, 'The packages couldn\'t be loaded'],
  [priceless, 200, 'The portal names no price'],
] as const) {
  test(`nothing can be confirmed when the form says "${told}"`, async ({ page, portal }) => {
    portal.answer('GET licenses/order', answer, { status })
    const release = portal.hold('GET licenses/order')
    await page.goto('#/licenses/order')
    await choose(page, 'cPanel')
    await expect(button(page, 'Continue')).toBeDisabled()
    await expect(page.getByText('No package is offered')).toHaveCount(0)
    release()
    await expect(page.getByText(told)).toBeVisible()
    await expect(button(page, 'Continue')).toBeDisabled()
  })
}

test('a moved license shows its new address', async ({ page, portal }) => {
  await page.goto('#/licenses')
  await page.getByRole('link', { name: 'panel.example.com' }).click()
  await expect(box(page, 'Package')).toContainText('192.0.2.120')
  await page.getByRole('link', { name: 'Change IP' }).click()
  await expect(page.getByLabel('New IP')).toHaveValue('192.0.2.120')

  await page.getByLabel('New IP').fill('nowhere')
  await button(page, 'Submit').click()
  await expect(dialog(page)).toContainText('Got error This is no IP address.')
  await button(page, 'Close').click()
  await page.getByLabel('New IP').fill(' 198.51.100.9')
  await button(page, 'Submit').click()
  await expect(dialog(page)).toContainText('Success: the license is now on 198.51.100.9.')
  await button(page, 'Close').click()

  await expect(page.getByLabel('Current IP')).toHaveValue('198.51.100.9')
  await expect(box(page, 'Package')).toContainText('198.51.100.9')
  expect(portal.sent('POST licenses/20/change_ip')).toEqual([{ ip: 'nowhere' }, { ip: '198.51.100.9' }])
})

test('a license shows its own keys and cards, and logs none', async ({ page, portal }) => {
  const logged: string[] = []
  page.on('console', (line) => logged.push(line.text()))
  await page.goto('#/licenses/21')
  await expect(box(page, 'License Info')).toContainText('Activation Key: SAMPLE-ACTIVATION-21')
  await expect(page.locator('.small-box')).toHaveCount(3)

  const release = portal.hold('GET licenses/22')
  await go(page, '/licenses/22/change_ip')
  await expect(page.getByLabel('New IP')).toHaveValue('')
  await expect(page.locator('main')).not.toContainText('SAMPLE-')
  release()
  await expect(page.getByLabel('Current IP')).toHaveValue('192.0.2.122')
  await expect(page.getByLabel('New IP')).toHaveValue('')

  await back(page)
  await expect(box(page, 'cPanel Info')).toContainText('Total Accounts are: 42')
  await expect(box(page, 'License Info')).not.toContainText('Activation Key')
  await expect(page.getByRole('row', { name: 'Account Limit' })).toContainText('100')
  await expect(page.getByRole('cell', { name: 'Refresh the license on the new server.' })).toBeVisible()
  expect(logged.join('\n')).not.toMatch(/SAMPLE-|license_/)

  await page.getByRole('link', { name: 'Change OS' }).click()
  await button(page, 'Submit').click()
  await expect(dialog(page)).toContainText('nothing was sent')
})

for (const [answer, told] of [[{ success: false, text: 'The vendor said no.' }, 'Got error The vendor said no.'], ['<html>', 'may have gone through']] as const) {
  test(`a move that ends with "${told}" is no success, and keeps what was typed`, async ({ page, portal }) => {
    portal.answer('POST licenses/20/change_ip', answer)
    await page.goto('#/licenses/20/change_ip')
    await page.getByLabel('New IP').fill('198.51.100.9')
    await button(page, 'Submit').click()
    await expect(dialog(page)).toContainText(told)
    await button(page, 'Close').click()
    await expect(page.getByLabel('New IP')).toHaveValue('198.51.100.9')
    await expect(page.getByLabel('Current IP')).toHaveValue('192.0.2.120')
  })
}
