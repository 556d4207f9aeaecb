import { expect, test } from 'vitest'
import { getDiskClass, remainingSpace } from './disk'

test.each([
  [80, 'bg-primary'],
  [80.5, 'bg-warning'],
  [90, 'bg-warning'],
  [90.5, 'bg-danger'],
])('a disk that is %d %% full has a bar in %s', (percentage, color) => {
  expect(getDiskClass(percentage)).toBe(color)
})

test.each([
  [10.1, 5.2, '4.9 GB'],
  ['25 GB', '5.25 GB', '19.75 GB'],
  ['2,000.00 GB', '412.5 GB', '1587.5 GB'],
  ['25 GB', '', ''],
])('of %s with %s in use, "%s" remain', (total, used, remaining) => {
  expect(remainingSpace(total, used)).toBe(remaining)
})
