import { expect, test } from 'vitest'
import { noAccess, storedAccess } from './access'
import { replyBody, settingsBody, ticketBody } from './bodies'
import { filtersOf } from './list/filters'
import { timeAgo } from './list/timeAgo'
import { formatDate } from './view/formatDate'
import { formatReply, wordCount } from './view/postText'

test('an address without filters asks for the first page of all recent tickets', () => {
  expect(filtersOf({ view: '', other: 'x' })).toEqual({ view: 'all', page: 1, period: '30' })
  expect(filtersOf({ view: ['Open', 'Closed'], page: '2', period: '7', search: '' })).toEqual({ view: 'Open', page: '2', period: '7', search: '' })
})

test.each([
  [-5, '0s ago'], [59, '59s ago'], [60, '1m ago'], [3599, '59m ago'], [3600, '1h ago'], [86_399, '23h ago'], [400 * 86_400, '400d ago'], [null, ''],
])('%s seconds back is "%s"', (seconds, text) => {
  expect(timeAgo(seconds === null ? null : 1e9 - seconds, 1e12 + 999)).toBe(text)
})

test.each([
  [new Date(2024, 2, 7, 21, 5).getTime() / 1000, 'March 7, 2024 09:05 PM'],
  [new Date(2024, 11, 31, 0, 0).getTime() / 1000, 'December 31, 2024 12:00 AM'],
  [0, ''], [NaN, ''], [1e18, ''],
])('the time %d reads "%s"', (seconds, text) => {
  expect(formatDate(seconds)).toBe(text)
})

test.each([[' \n\t', 0], ['  one   two\nthree ', 3], ['a\u00a0b\u3000c\ufeffd', 4], ['a\u200bb', 1]])('%j has %d words', (text, count) => {
  expect(wordCount(text)).toBe(count)
})

test.each([
  ['`a < b`<BR >&amp;<br/>', ['code:a < b', 'break:\n', 'text:&amp;', 'break:\n']],
  ['<b>x</b> <br class="y">', ['text:<b>x</b> <br class="y">']],
  ['`a` and ` alone', ['code:a', 'text: and ` alone']],
  ['``a``', ['text:`', 'code:a', 'text:`']],
  ['`if x<br>  y\n`', ['block:if x\n  y\n']],
  ['', []],
])('the post %j', (contents, pieces) => {
  expect(formatReply(contents).map(({ kind, text }) => `${kind}:${text}`)).toEqual(pieces)
})

const typed = { isAllowed: true, ip: 'ip', rootPassword: 'root', isRootRestricted: true, sudoUser: 'user', sudoPassword: 'sudo', port: 2222 }

test.each<[Record<string, string>, object]>([
  [{}, {}],
  [{ 5: 'a', 6: 'b', 7: 'key', 8: 'c', 9: 'd', 10: '022', 11: 'y' }, { ip: 'a', rootPassword: 'b', sudoUser: 'c', sudoPassword: 'd', port: '022', isRootRestricted: true, isAllowed: true }],
  [{ 9: '', 11: 'Y' }, { sudoPassword: '', isRootRestricted: false, isAllowed: false }],
])('the stored values %j change %j', (stored, changes) => {
  const values = Object.fromEntries(Object.entries(stored).map(([id, fieldvalue]) => [id, { fieldvalue }]))
  expect(storedAccess(values)).toEqual({ ...noAccess(), ...changes })
})

test('settings and a new ticket spell the same access differently, and both send what is hidden', () => {
  const hidden = { ...typed, isAllowed: false }
  const credentials = { ip: 'ip', root_pass: 'root', sudo_user: 'user', sudo_pass: 'sudo' }
  const text = { product: '', subject: 's', body: ' b\n' }
  expect(settingsBody(hidden)).toEqual({ ...credentials, server_access: 'n', is_root: 'y', port_no: '2222' })
  expect(settingsBody(noAccess())).toMatchObject({ is_root: 'n', port_no: '22' })
  expect(ticketBody(text, hidden, [])).toEqual({ ...text, ...credentials, server_access: false, port_no: 2222, attachments: [] })
  expect(replyBody(text.body, [])).toEqual({ body: ' b\n', attachments: [] })
})
