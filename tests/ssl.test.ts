import type { ConsoleMessage } from '@playwright/test'
import { expect, test } from './portal'

test('a customer copies a certificate\'s CSR, sees its invoices and cancels it, and its key stays out of sight', async ({ page, portal }) => {
  const seen: Promise<unknown>[] = []
  const listen = (line: ConsoleMessage) => seen.push(...line.args().map((value) => value.jsonValue()))
  page.on('console', listen)
  const look = () => page.evaluate(() => [document.documentElement.outerHTML, { ...localStorage }, { ...sessionStorage }, document.cookie, history.state])

  await page.goto('#/ssl')
  await page.getByRole('link', { name: 'secure.example.com' }).click()
  await expect(page.locator('.small-box')).toHaveText([
    /– Next Invoice Date: –.*secure\.example\.com/,
    /– billed: – Payment Status: –.*Status is: active/,
    /Order ID: A9000.*Order Status: active/,
    /Cert ID: –.*Cert Status: active/,
  ])
  await page.locator('pre').click()
  expect(await page.evaluate(() => String(getSelection()))).toMatch(/^-----BEGIN SAMPLE CERTIFICATE REQUEST.*END SAMPLE CERTIFICATE REQUEST-----\s*$/s)
  const screens = [await look()]

  await page.getByRole('heading', { name: 'Links' }).click()
  await expect(page.locator('pre')).toBeHidden()
  await page.getByRole('heading', { name: 'SSL Certificates', exact: true }).click()
  await page.locator('.links').getByRole('link', { name: 'Invoices' }).click()
  await expect(page.getByRole('row', { name: 'Domain Validated Certificate' })).toContainText('30.00')
  await page.goBack()

  await page.getByRole('link', { name: 'Cancel', exact: true }).click()
  await expect(page.getByRole('definition')).toHaveText(['60', '–', 'A9000'])
  screens.push(await look())
  await page.getByRole('button', { name: 'Continue' }).click()
  await page.getByRole('button', { name: /^Yes/ }).click()
  await expect.poll(() => portal.sample.services.ssl?.[0]?.ssl_status).toBe('canceled')
  await expect(page.getByRole('dialog')).toContainText('The service is canceled.')
  // A line that comes while the page closes can't be read any more.
  page.off('console', listen)

  const requests = portal.requests.map(({ keyWithQuery, headers, body }) => [decodeURIComponent(keyWithQuery), [...headers], body])
  expect(JSON.stringify([screens, await Promise.all(seen), requests])).not.toMatch(/private.key/i)
})

test('what the portal has no request for says so, and sends nothing', async ({ page, portal }) => {
  async function expectUnavailable() {
    await expect(page.getByText('nothing was sent')).toBeVisible()
    await page.getByRole('button', { name: 'Close', exact: true }).click()
  }
  await page.goto('#/ssl/order')
  await expect(page.getByLabel('Hostname')).toBeFocused()
  await page.keyboard.type('example.org\n')
  await expectUnavailable()
  await expect(page.getByLabel('Hostname')).toHaveValue('example.org')

  await page.goto('#/ssl/60/change_approver_email')
  await expect(page.getByLabel('Hostname')).toHaveValue('secure.example.com')
  await expect(page.getByLabel('Select Approver Email')).toHaveValue('admin@example.com')
  await page.getByRole('button', { name: 'Submit' }).click()
  await expectUnavailable()

  await page.goto('#/ssl/60/resend_approver_email')
  await expectUnavailable()
  expect(portal.requests.map(({ key }) => key).filter((key) => key.includes('ssl'))).toEqual(['GET ssl/60'])
})
