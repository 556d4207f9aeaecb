import { expect, test } from 'vitest'
import { costText } from './money'

test.each([[5, '5.00'], ['7.5', '7.50'], ['', '0.00'], ['1,200.00', '1,200.00'], [null, '']])('the cost %j reads "%s"', (cost, text) => {
  expect(costText(cost)).toBe(text)
})
