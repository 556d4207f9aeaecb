import { expect, test } from 'vitest'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { formatData, trafficReport, trafficRows } from './traffic'

test.each([
  [0, false, '0.00 Bits', '0.00 Bytes'],
  [1024, false, '8192.00 Bits', '1024.00 Bytes'],
  [1040, false, '8.13 KBits', '1.02 KBytes'],
  [1024 ** 2, false, '8192.00 KBits', '1024.00 KBytes'],
  [1024 ** 3 + 1, false, '8.00 GBits', '1.00 GBytes'],
  [1536, true, '12.00 KBits/s', '1.50 KBytes/s'],
])('%i bytes (per second: %s) read %s or %s', (bytes, perSecond, bits, inBytes) => {
  expect(formatData(bytes, 'bits', perSecond)).toBe(bits)
  expect(formatData(bytes, 'bytes', perSecond)).toBe(inBytes)
})

test('figures arrive as numbers, as text or not at all', () => {
  const { history, usage } = trafficRows(fieldsOf(trafficReport, {
    totals: { day: { in: '12', out: 5 } },
    usage: { average: { in: { value: 7 } }, peak: { in: null } },
  }))
  expect(history[0]).toEqual({ label: 'today', in: 12, out: 5 })
  expect(usage.map((row) => [row.in, row.out])).toEqual([[0, 0], [7, 0], [0, 0]])
})
