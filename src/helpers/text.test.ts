import { expect, test } from 'vitest'
import { moduleLink } from './moduleLink'
import { ucwords } from './ucwords'

test.each([
  ['the quick brown fox', 'The Quick Brown Fox'],
  ['hELLO wORLD', 'HELLO WORLD'],
  ['change_root_password', 'Change_root_password'],
  ['pending-setup', 'Pending-Setup'],
  ['2fa code', '2fa Code'],
  ['újra', 'úJra'],
  ['', ''],
])('ucwords of "%s"', (text, capitalised) => {
  expect(ucwords(text)).toBe(capitalised)
})

test.each([['quickservers', 'qs'], ['webhosting', 'websites'], ['vps', 'vps'], ['Quickservers', 'Quickservers'], ['constructor', 'constructor']])(
  'the module %s lives under /%s',
  (module, segment) => {
    expect(moduleLink(module)).toBe(segment)
  },
)
