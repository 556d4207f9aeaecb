import { expect, test } from 'vitest'
import { sortRows } from './sortRows'

const sorted = (values: unknown[], options: Parameters<typeof sortRows>[2]) =>
  sortRows(values.map((value) => ({ value })), 'value', options).map(({ value }) => value)

test.each([
  ['numbers', [10, 9, 100], {}, [9, 10, 100]],
  ['numeric text as numbers, before all other text', ['2', '1,250.00', '1a', 10, '6.50'], {}, ['2', '6.50', 10, '1,250.00', '1a']],
  ['text by codes', ['b', 'Z', 'a'], {}, ['Z', 'a', 'b']],
  ['text by the reader\'s language', ['b', 'Z', 'a', 'ä'], { byLocale: true }, ['a', 'ä', 'b', 'Z']],
  ['missing values last', [null, 2, undefined, 1], {}, [1, 2, null, undefined]],
  ['missing values first when descending', [1, null, 2], { descending: true }, [null, 2, 1]],
  ['missing values last in both directions', [1, null, 2], { descending: true, missingLast: true }, [2, 1, null]],
  ['runs of digits as numbers', ['vps10', 10, 'vps9', '9', 2], { natural: true }, [2, '9', 10, 'vps9', 'vps10']],
  ['missing values as empty text', ['', 'a', undefined, ''], { natural: true, descending: true }, ['a', '', undefined, '']],
])('sorts %s', (_, values, options, expected) => {
  expect(sorted(values, options)).toEqual(expected)
})
