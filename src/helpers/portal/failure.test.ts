import { expect, test } from 'vitest'
import { failureText } from './failure'

test.each([
  [{ message: 'No such server' }, 'No such server'],
  [{ text: 'Sold out', message: 'Error' }, 'Sold out'],
  [{ errors: ['Too short', 'Too plain'] }, 'Too short<br>Too plain'],
  [{ errors: { name: 'Too short' } }, 'Too short'],
  [{ errors: [], error: 'Locked' }, 'Locked'],
  [{ message: [{ text: 'No city' }, { code: 7 }, null, 'No phone'] }, 'No city<br>No phone'],
  [{ message: [] }, null],
  [{ message: '' }, null],
  [{ message: 42 }, null],
  [null, null],
  [undefined, null],
])('the reason in %j is %j', (failure, text) => {
  expect(failureText(failure)).toBe(text)
})
