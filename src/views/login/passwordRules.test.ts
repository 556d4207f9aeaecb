import { expect, test } from 'vitest'
import { passwordRules } from './passwordRules'

test.each([
  ['', []],
  ['abcdefg', ['Lowercase']],
  ['ABCDEFGH', ['8Chars', 'Uppercase']],
  ['Ab1 -Ab1', ['8Chars', 'Uppercase', 'Lowercase', 'Number']],
  ['_', ['SpecialChar']],
  ['É٣', ['SpecialChar']],
])('"%s" keeps the rules %j', (password, kept) => {
  const names = passwordRules.filter((rule) => rule.holds(password)).map((rule) => rule.text.replace(/^login\.atLeast1?/, ''))
  expect(names).toEqual(kept)
})
