import { expect, test } from 'vitest'
import { portalAddress, webAddress } from './isWebAddress'

test.each([
  ['/payments/payu.php', 'https://portal.test/payments/payu.php'],
  ['captcha.png?code=1', 'https://portal.test/captcha.png?code=1'],
  ['//pictures.test/qr.png', 'https://pictures.test/qr.png'],
  ['http://other.test/', 'http://other.test/'],
  ['', null], [' ', null], [null, null], [undefined, null], ['javascript:alert(1)', null],
])('the portal\'s address %j leads to %j', (written, address) => {
  expect(webAddress(written)).toBe(address)
})

test('a picture may come within its address', () => {
  expect(portalAddress('data:image/png;base64,AAAA')).toBe('data:image/png;base64,AAAA')
})
