import { expect, test } from 'vitest'
import { passwordRules } from './passwordRules'

test.each([
  ['', []],
  ['abcdefg', ['letter']],
  ['ABCDEFGH', ['length', 'capital']],
  ['Ab1 -Ab1', ['length', 'capital', 'letter', 'number']],
  ['_', ['special']],
  ['É٣', ['special']],
])('"%s" keeps the rules %j', (password, kept) => {
  expect(passwordRules.filter((rule) => rule.holds(password)).map((rule) => rule.id)).toEqual(kept)
})
