import type { Page } from '@playwright/test'
import { expect, test } from './portal'

const heading = (page: Page) => page.getByRole('heading', { level: 1 })
const link = (page: Page, name: string | RegExp) => page.getByRole('main').getByRole('link', { name, exact: true })
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const isAt = (page: Page, address: string) => expect(page).toHaveURL((url) => url.hash === `#${address}`)

/** One service of each type, and never the first of its list. `name` is what the home screen and the search know it by. */
const services = [
  { module: 'vps', area: '/vps', id: 13, name: 'web2.example.com', card: 'VPS' },
  { module: 'quickservers', area: '/qs', id: 41, name: 'games.example.net', card: 'Rapid Deploy Servers' },
  { module: 'servers', area: '/servers', id: 81, name: 'borealis.example.net', card: 'Dedicated Servers' },
  { module: 'webhosting', area: '/websites', id: 301, name: 'blog.example.org', card: 'Web Hosting' },
  { module: 'domains', area: '/domains', id: 505, name: 'springfield-bakery.example', card: 'Domain Registrations' },
  { module: 'mail', area: '/mail', id: 31, name: 'mb31', card: 'Mail Services' },
  { module: 'backups', area: '/backups', id: 6, name: 'st6', card: 'Storage' },
  { module: 'licenses', area: '/licenses', id: 21, name: '192.0.2.121', card: 'Licenses' },
  { module: 'ssl', area: '/ssl', id: 61, name: 'checkout-for-wholesale-and-returning-customers.eu-central.example.org', card: 'SSL Certificates' },
  { module: 'floating_ips', area: '/floating_ips', id: 71, name: '192.0.2.71', card: 'Floating IPs' },
  { module: 'scrub_ips', area: '/scrub_ips', id: 141, name: '192.0.2.141', card: 'Scrub IPs' },
]

for (const { module, area, id, name, card } of services) {
  test(`home, search, cart and invoices all lead to ${area}/${id}`, async ({ page, portal }) => {
    const invoice = portal.sample.bill({ module, service: id, description: 'One more month', amount: 1 })
    portal.sample.invoices.splice(1)
    const search = async () => {
      await page.getByRole('combobox', { name: 'Search' }).fill(name)
      await page.getByRole('option').click()
      await button(page, 'Reset').click()
    }
    const ways = [
      ['/', 'Dashboard', () => link(page, name).click()],
      ['/', 'Dashboard', search],
      [`/cart/${invoice}`, 'Cart', () => page.getByRole('row', { name: 'One more month' }).getByRole('link').click()],
      ['/invoices', 'Invoice List', () => link(page, `${module} ${id}`).click()],
    ] as const
    for (const [start, title, follow] of ways) {
      await page.goto(`#${start}`)
      await expect(heading(page)).toHaveText(title)
      const [record] = await Promise.all([page.waitForResponse(`**/apiv2${area}/${id}`), follow()])
      expect(record.status()).toBe(200)
      await isAt(page, `${area}/${id}`)
    }

    await page.goto('#/')
    await link(page, new RegExp(`^View All: ${card},`)).click()
    await isAt(page, area)
    if (module === 'scrub_ips') return
    await page.goBack()
    await link(page, `Order Now: ${card}`).click()
    await isAt(page, `${area}/order`)
  })
}

test('what has no screen offers no link that would end on the home screen', async ({ page, portal }) => {
  portal.sample.bill({ module: 'default', service: 0, description: 'Prepaid fund 9', amount: 10, prepay: true })
  await page.goto('#/invoices')
  const service = page.getByRole('row', { name: 'Prepaid fund 9' }).getByRole('cell', { name: 'Account' })
  await expect(service).toBeVisible()
  await expect(service.getByRole('link')).toHaveCount(0)

  await page.goto('#/')
  await button(page, 'Order Now: Scrub IPs').click()
  await expect(page.getByRole('dialog')).toContainText('isn\'t available')
})

test('every entry of the menu opens its screen, and is the one that is marked', async ({ page }) => {
  const menu = page.locator('.nav-sidebar')
  const marked = menu.locator('a.active:not([aria-expanded])')
  const headings = {
    Domains: 'Domain Registrations List',
    'DNS Manager': 'DNS Manager',
    VPS: 'VPS List',
    Storage: 'Storage / Backup List',
    Mail: 'Mail Services List',
    Licenses: 'Licensing List',
    Webhosting: 'Web Hosting List',
    'Floating IPs': 'Floating IPs Services List',
    'Scrub IPs': 'Scrub IPs Services List',
    'Rapid Deploy Servers': 'Rapid Deploy Servers List',
    Servers: 'Dedicated Servers List',
    'Affiliate System': 'Affiliate',
    Tickets: 'Support Tickets',
    Cart: 'Cart',
    'View Invoices': 'Invoice List',
    'Credit Cards': 'Payment Types',
    'Pre-Paid Funds / Credit': 'PrePaid Funds',
    'Account Settings': 'Account Settings',
    'Change Login': 'Change Username',
    'Change Password': 'Change Password',
    Dashboard: 'Dashboard',
  }
  await page.goto('#/')
  for (const name of ['Billing', 'Settings']) await menu.getByRole('link', { name, exact: true }).click()
  for (const [name, text] of Object.entries(headings)) {
    await menu.getByRole('link', { name, exact: true }).click()
    await expect(heading(page)).toHaveText(text)
    await expect(marked).toHaveText([name])
  }

  await page.goto('#/invoices/90001')
  await expect(menu.locator('a.active')).toHaveText(['Billing'])
})

test('every address of the older portal leads to today\'s screen', async ({ page }) => {
  const areas = [
    ['domain', 'domains', '/domains', 501], ['backup', 'backups', '/backups', 6], ['license', 'licenses', '/licenses', 21],
    ['mail', 'mail', '/mail', 31], ['qs', 'quickservers', '/qs', 41], ['server', 'servers', '/servers', 81],
    ['ssl', 'ssl', '/ssl', 61], ['vps', 'vps', '/vps', 13], ['website', 'websites', '/websites', 301],
  ] as const
  const addresses: [old: string, now: string][] = [
    ['/contact_info', '/account/info'],
    ['/change_pass', '/account/pass'],
    ['/change_username', '/account/username'],
    ['/account_settings', '/account/settings'],
    ['/dns_manager', '/dns'],
    ['/dns_editor?id=1', '/dns/1?id=1'],
    ['/account', '/'],
    ...areas.flatMap(([one, many, area, id]): [string, string][] => [
      [`/order_${one}`, `${area}/order`],
      [`/view_${many}_list`, area],
      [`/${one}_order`, `${area}/order`],
      [`/view_${one}?id=${id}`, `${area}/${id}?id=${id}`],
    ]),
  ]
  for (const [old, now] of addresses) {
    await page.goto(`#${old}`)
    await isAt(page, now)
  }
})

// The other types are ordered and paid in the tests of their areas.
const orders = [
  { module: 'backups', area: '/backups', prefix: 'backup', fill: (page: Page) => expect(page.getByLabel('Package')).toHaveValue('10831') },
  {
    module: 'quickservers',
    area: '/qs',
    prefix: 'qs',
    fill: async (page: Page) => {
      await expect(page.getByRole('radio').first()).toBeChecked()
      await page.getByLabel('Root Password').fill('Secret-22')
    },
  },
  {
    module: 'webhosting',
    area: '/websites',
    prefix: 'website',
    fill: async (page: Page) => {
      const status = page.getByRole('group', { name: 'Domain Status' }).getByRole('status')
      // Behind the wait dialog no field takes what is typed.
      await expect(page.getByRole('radio', { checked: true })).toBeAttached()
      await page.getByLabel('Domain Name').fill('example.org')
      await expect(status).toContainText('Already Registered!')
      await page.getByLabel('Domain Name').fill('harbour-cafe.com')
      await expect(status).toHaveText(/Domain is available\s*Register for \$11\.99$/)
    },
  },
]

for (const { module, area, prefix, fill } of orders) {
  test(`an order at ${area} is paid in the cart, and its service is active`, async ({ page, portal }) => {
    portal.sample.funds = 100
    const newest = () => portal.sample.services[module]?.at(-1) ?? {}
    await page.goto(`#${area}/order`)
    await fill(page)
    await button(page, 'Continue').click()
    await page.getByLabel('I have read the terms').check()
    await button(page, 'Place Order').click()
    await expect(page).toHaveURL(/#\/cart\/\d+$/)
    expect(newest()[`${prefix}_status`]).toBe('pending')

    await link(page, /^PrePay \(/).click()
    await expect(page.getByText('Returned from payment.')).toBeVisible()
    await page.goto(`#${area}/${newest()[`${prefix}_id`]}`)
    await expect(page.getByText(/Status is:\s*active/i)).toBeVisible()
  })
}

test('the cart describes each dedicated server with its own drives', async ({ page, portal }) => {
  Object.assign(portal.sample.services.servers?.[1] ?? {}, { server_extra: '{"hd":[22]}' })
  portal.sample.bill({ module: 'servers', service: 81, description: 'Dedicated Server 81 monthly', amount: 129 })
  await page.goto('#/cart')
  await expect(page.getByRole('row', { name: 'Dedicated Server 80' })).toContainText('HD: 16TB SATA, 2 x 1TB SSD')
  await expect(page.getByRole('row', { name: 'Dedicated Server 81' })).toContainText('HD: 4TB NVMe')
  await expect(page.getByText('not for customers')).toHaveCount(0)
})
