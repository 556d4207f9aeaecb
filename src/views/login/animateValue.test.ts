import { expect, test, vi } from 'vitest'
import { animateValue } from './animateValue'

test.each([
  { end: 5, values: [0, 1, 2, 3, 4, 5] },
  { end: 2500, values: Array.from({ length: 21 }, (_, step) => step * 125) },
  { end: '5', values: [0, 1, 2, 3, 4, 5] },
  { end: '1,200', values: Array.from({ length: 21 }, (_, step) => step * 60) },
  { end: 0, values: [] },
  { end: 'many', values: [] },
  { end: undefined, values: [] },
])('the way up to $end', ({ end, values }) => {
  vi.useFakeTimers()
  const shown: number[] = []
  animateValue(end, (value) => shown.push(value))
  vi.runAllTimers()
  expect(shown).toEqual(values)
})
