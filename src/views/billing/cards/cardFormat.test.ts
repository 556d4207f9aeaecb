import { expect, test } from 'vitest'
import { type Format, formatCardNum, formatExpDate } from './cardFormat'

/** Types the characters one after another at the caret; "<" is the backspace key. */
function type(format: Format, keys: string, from = { text: '', caret: 0 }): string {
  let { text, caret } = from
  for (const key of keys) {
    const deleting = key === '<'
    const kept = text.slice(0, deleting ? Math.max(0, caret - 1) : caret)
    const typed = kept + (deleting ? '' : key)
    ;({ text, caret } = format(typed + text.slice(caret), typed.length, deleting))
  }
  return `${text.slice(0, caret)}|${text.slice(caret)}`
}

test.each([
  { format: formatCardNum, keys: '12345', shown: '1234-5|' },
  { format: formatCardNum, keys: '4111x1111 1111-1111', shown: '4111-1111-1111-1111|' },
  { format: formatCardNum, keys: '12345<<', shown: '123|' },
  { format: formatExpDate, keys: '1', shown: '1|' },
  { format: formatExpDate, keys: '12', shown: '12|' },
  { format: formatExpDate, keys: '122', shown: '12/2|' },
  { format: formatExpDate, keys: '12/2026', shown: '12/2026|' },
  { format: formatExpDate, keys: '122026<<<<<', shown: '1|' },
])('typing $keys shows $shown', ({ format, keys, shown }) => {
  expect(type(format, keys)).toBe(shown)
})

test('what is changed within the text leaves the caret behind the same digit', () => {
  const number = { text: '4111-1111-1111', caret: 6 }
  expect(type(formatCardNum, '9', number)).toBe('4111-19|11-1111-1')
  expect(type(formatCardNum, '<<', number)).toBe('411|1-1111-11')
  expect(type(formatExpDate, '<<', { text: '12/2026', caret: 4 })).toBe('1|0/26')
})
