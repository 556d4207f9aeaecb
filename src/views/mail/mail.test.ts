import { describe, expect, test } from 'vitest'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { sortedRows } from './deliverability/report'
import { deliveredLabel, filtersOf, logPage, noFilters, pageOf, requestQuery, routeQuery } from './logs/logSearch'
import { buildPieData, type VolumeEntry } from './stats/volume'

test('the report has most bounces first, by their value, and equal ones in their order', () => {
  const rows = [['a', '5'], ['odd', 'n/a'], ['b', '12'], ['c', 5], ['d', 0]]
  expect(sortedRows(rows).map(([name]) => name)).toEqual(['b', 'a', 'c', 'odd', 'd'])
})

describe('the log', () => {
  test('the address gives back the search that it records', () => {
    const filters = { ...noFilters, to: 'a@example.org', delivered: '0' }
    const query = routeQuery(filters, 4)
    expect([filtersOf(query), pageOf(query)]).toEqual([filters, 4])
    expect(filtersOf({ to: ['a', 'b'], from: null, limit: '9' })).toEqual({ ...noFilters, to: 'a' })
  })

  test.each(['x', '', '0', '-2', '1.5', 'Infinity', null])('the page %j is the first', (page) => {
    expect(pageOf({ page })).toBe(1)
  })

  test('the portal gets the filters that are given, in its order', () => {
    const query = requestQuery({ ...noFilters, startDate: '2026', delivered: '0', to: 'a' }, 2, 50)
    expect(Object.entries(query)).toEqual([['page', 2], ['limit', 50], ['to', 'a'], ['delivered', '0'], ['startDate', '2026']])
  })

  test.each([[null, 'New'], [0, 'Failed'], [1, 'Success'], [2, 'Deferred'], [7, '7'], ['1', '1'], [undefined, '']])('the state %j reads %j', (delivered, label) => {
    expect(deliveredLabel(fieldsOf(logPage, { emails: [{ delivered }] }).emails[0]?.delivered)).toBe(label)
  })
})

describe('a chart', () => {
  const rising = (length: number) => Array.from({ length }, (_, index): VolumeEntry => [`a${index + 1}`, index + 1])

  test.each([
    [9, 9, { label: 'a1', size: 1, color: '#8D5B4C' }],
    [10, 10, { label: 'Other', size: 1, color: '#F86624' }],
    [12, 10, { label: 'Other', size: 6, color: '#F86624' }],
    [0, 0, undefined],
  ])('of %i entries has %i slices', (entries, count, last) => {
    const slices = buildPieData(rising(entries))
    expect([slices.length, slices.at(-1)]).toEqual([count, last])
  })

  test('cuts long names, names the empty one, and keeps the order of equal counts', () => {
    expect(buildPieData([['z'.repeat(50), 1], ['', 1], ['top', 2]]).map(({ label }) => label)).toEqual(['top', 'z'.repeat(35), 'unknown'])
  })
})
