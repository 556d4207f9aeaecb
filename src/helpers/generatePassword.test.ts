import { expect, test } from 'vitest'
import { generatePassword } from './generatePassword'

const many = (length?: number, sets?: string) => Array.from({ length: 60 }, () => generatePassword(length, sets))

test('every default password has 8 characters, of all four sets', () => {
  for (const password of many()) expect(password).toMatch(/^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[!@#$%*?]).{8}$/)
})

test('all 61 characters turn up, also in the first place, and none that is easily confused', () => {
  const passwords = many(32)
  expect(new Set(passwords.join('')).size).toBe(61)
  expect(passwords.join('')).not.toMatch(/[ilo01]/i)
  expect(passwords.map((password) => password[0]).join('')).toMatch(/[^a-z]/)
})

test.each([
  [16, 'l', /^[a-z]{16}$/],
  [16, 'ddx', /^[2-9]{16}$/],
  [20, 'su', /^[A-Z!@#$%*?]{20}$/],
  [2, 'luds', /^.{4}$/],
  [0, 'luds', /^.{4}$/],
])('%i characters of "%s" match %s', (length, sets, form) => {
  expect(generatePassword(length, sets)).toMatch(form)
})

test.each(['', 'LUDS'])('"%s" chooses no set', (sets) => {
  expect(() => generatePassword(8, sets)).toThrow('No character sets selected')
})
