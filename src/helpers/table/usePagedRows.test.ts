import { expect, test } from 'vitest'
import { nextTick, shallowRef } from 'vue'
import { usePagedRows } from './usePagedRows'

test('rows that are loaded anew leave the reader on the page; a search starts at the first one', async () => {
  const load = () => Array.from({ length: 30 }, (_, id) => ({ id }))
  const rows = shallowRef(load())
  const { search, page } = usePagedRows(() => rows.value, { sortKey: 'id', perPage: 10 })
  page.value = 2
  rows.value = load()
  await nextTick()
  expect(page.value).toBe(2)
  search.value = '1'
  await nextTick()
  expect(page.value).toBe(1)
})
