import { expect, test } from 'vitest'
import { dnssecBody, type DsSlot, readDsLine } from './dsRecords'

const hex = (length: number) => 'aB12'.repeat(length / 4)

test.each([
  ['a short digest before a comment', '1 26ffc7 ; ( SHA1 digest )', '26ffc7'],
  ['a digest in two groups', `2 ${hex(56)} ${hex(8)}`, hex(64)],
  ['groups before a word that begins like one', `4 ${hex(32)}\t${hex(32)} ${hex(32)} default`, hex(96)],
  ['groups before another line whose name begins like one', `2 ${hex(56)} ${hex(8)} e-shop.com. 3600 IN DS 7 13 1 ${hex(40)}`, hex(64)],
  ['a whole digest before a number', `1 ${hex(40)} 2026`, hex(40)],
  ['groups that come to another length', `1 ${hex(32)} ${hex(32)}`, hex(32)],
  ['groups of an unknown digest type', `9 ${hex(48)} ${hex(48)}`, hex(48)],
])('a DS line with %s', (_name, end, digest) => {
  expect(readDsLine(`example.com. 3600 IN DS 1172 13 ${end}`)).toEqual({ keyTag: 1172, algorithm: '13', digestType: end[0], digest })
})

test.each(['DS 1 13 2 abcd', 'example.com. IN ds 1 13 2 abcd', 'example.com. IN DS 1 13 2', 'example.com. IN CDS 1 13 2 abcd'])('%j is no DS line', (line) => {
  expect(readDsLine(line)).toBeNull()
})

test('all visible slots with anything in them are saved, with or without a key tag', () => {
  const slot: DsSlot = { digestType: '2', algorithm: '8', keyTag: 0, digest: 'aa', visible: true, importText: '' }
  const leftOut = [{ ...slot, visible: false }, { digestType: '', algorithm: '', keyTag: '', digest: '', visible: true, importText: '' } as const]
  expect(dnssecBody(leftOut)).toBeNull()
  expect(dnssecBody([slot, ...leftOut, { ...slot, keyTag: '', algorithm: '15', digestType: '4', digest: 'bb' }]))
    .toEqual({ algorithm: ['8', '15'], digest_type: ['2', '4'], key_tag: [0, null], digest: ['aa', 'bb'] })
})
