import { expect, test } from 'vitest'
import { failureText } from './failure'

test.each([
  [{ message: 'No such server' }, 'No such server'],
  [{ text: 'Sold out', message: 'Error' }, 'Sold out'],
  [{ errors: ['Too short', 'Too plain'], message: 'Invalid' }, 'Invalid<br>Too short<br>Too plain'],
  [{ errors: { name: 'Too short' } }, 'name: Too short'],
  [{ message: { phone: ['must be set', 'must have digits'], city: '' } }, 'phone: must be set<br>phone: must have digits'],
  [{ errors: { 0: 'Too short', 1: ['Too plain'] }, text: 'Too short' }, 'Too short<br>Too plain'],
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

test('of several reasons the one counts that its resource names', () => {
  const failure = { text: 'Sold out', message: 'No such server' }
  expect([failureText(failure), failureText(failure, ' ', 'message')]).toEqual(['Sold out', 'No such server'])
})
