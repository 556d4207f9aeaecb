import { expect, test, vi } from 'vitest'

vi.mock('@/stores/auth.store', () => ({ useAuthStore: () => ({ sessionId: 's1' }) }))
vi.stubGlobal('location', { protocol: 'https:' })
const { cardPaymentUrl } = await import('./returnUrl')

test.each([
  ['https://portal.test', '/pay/cc/a,b'],
  ['https://app.test', 'https://portal.test/pay/cc/a,b?use_variable_sessionid=true&sessionid=s1'],
  ['null', 'https://portal.test/pay/cc/a,b?use_variable_sessionid=true&sessionid=s1'],
])('a page from %s posts a card\'s code to %s', (origin, address) => {
  vi.stubGlobal('location', { origin })
  expect(cardPaymentUrl('a,b')).toBe(address)
})
