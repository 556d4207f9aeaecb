import { expect, test } from 'vitest'
import { isActive, main } from './mainMenu'

test.each([
  ['/', []],
  ['/cart', ['billing']],
  ['/cart/12,13', ['billing']],
  ['/invoices/55', ['billing']],
  ['/pay/paypal', []],
  ['/account/settings', ['settings']],
  ['/account/info', []],
  ['/Cart', []],
])('%s belongs to the submenus %j', (path, active) => {
  const submenus = main.flatMap((entry) => ('menu' in entry && isActive(path, entry.activecheck) ? entry.menu : []))
  expect(submenus).toEqual(active)
})
