import { expect, test, vi } from 'vitest'
import { paymentPath } from './paymentPath'

vi.mock('@/components/services/order/useOpenCart', () => ({ cartPath: (ids: unknown[]) => `/cart/${ids.join(',')}` }))

test.each([
  [{ service_id: 812, invoice: 7 }, '/order_needs_payment/SERVICEservers812'],
  [{ iids: [7, '8'] }, '/cart/7,8'],
  [{ service_id: '0', invoice: '7', iids: ['7'] }, '/cart/7'],
  [{ invoice: '0', iids: [] }, null], [{ text: 'Sold out' }, null], [null, null],
])('the order answered by %j is paid at %j', (answer, path) => {
  expect(paymentPath(answer)).toBe(path)
})
