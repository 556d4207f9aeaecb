import { expect, test } from 'vitest'
import { ref } from 'vue'
import { allRows, countPages, usePages } from './usePages'

test.each([[0, 25, 1], [50, 25, 2], [51, 25, 3], [5000, allRows, 1]])('%i rows by %i are %i pages', (rows, size, pages) => {
  expect(countPages(rows, size)).toBe(pages)
})

test('the number stays while its page exists, else it becomes the last', () => {
  const rows = Array.from({ length: 250 }, (_, index) => index)
  const size = ref(50)
  const { page, shown } = usePages(() => rows, () => size.value)
  page.value = 3
  for (const [next, number, first, length] of [[100, 3, 200, 50], [200, 2, 200, 50], [50, 2, 50, 50], [allRows, 1, 0, 250]] as const) {
    size.value = next
    expect([page.value, shown.value[0], shown.value.length]).toEqual([number, first, length])
  }
})
