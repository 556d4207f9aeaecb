import { expect, test } from 'vitest'
import { salesLines, trafficLines } from './lines'

test('statuses keep the answer\'s order, take the labels of "default", and the seventh has the first colour', () => {
  const { labels, series } = salesLines({ paid: { Jan: '3' }, default: { May: 1, Jun: null }, a: [], b: [], c: [], d: [], e: [] })
  expect(labels).toEqual(['May', 'Jun'])
  expect(series.slice(0, 2)).toEqual([
    { name: 'paid', color: 'rgba(255, 99, 132, 1)', values: [3] },
    { name: 'default', color: 'rgba(54, 162, 235, 1)', values: [1, null] },
  ])
  expect(series[6]?.color).toBe(series[0]?.color)
})

test('a period without figures is an empty chart, an answer without labels is none', () => {
  expect(trafficLines([]).labels).toEqual([])
  expect([salesLines({ default: [] }).labels, salesLines([]).labels]).toEqual([[], []])
  expect(() => salesLines({ paid: { May: 1 } })).toThrow()
})
