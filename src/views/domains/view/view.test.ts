import { afterEach, expect, test, vi } from 'vitest'
import { formatDate } from './formatDate'
import { plainLines } from './plainLines'

afterEach(() => vi.unstubAllEnvs())

test.each([
  ['2026-01-05 10:00:00', 'January 5, 2026'],
  ['2026-01-05 23:59:59', 'January 5, 2026'],
  ['2026-01-05', 'January 5, 2026'],
  ['0000-00-00 00:00:00', ''],
  ['soon 5', ''],
  ['', ''],
])('the date %j reads %j on both sides of the globe', (value, text) => {
  for (const zone of ['America/Los_Angeles', 'Pacific/Auckland']) {
    vi.stubEnv('TZ', zone)
    expect(formatDate(value)).toBe(text)
  }
})

test.each([
  [['No city', { field: 'zip', text: 'too short' }], ['No city', 'zip too short']],
  [{ phone: ['missing', { code: 7 }] }, ['missing 7']],
  ['No city', ['No city']],
  [[null, ''], []],
  [false, []],
  [null, []],
])('the registry\'s entries %j are the lines %j', (entries, lines) => {
  expect(plainLines(entries)).toEqual(lines)
})
