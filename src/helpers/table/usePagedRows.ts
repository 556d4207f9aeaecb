import { computed, ref, watch } from 'vue'
import { sortRows } from './sortRows'
import { usePages } from './usePages'
import { useSorting } from './useSorting'

const searchable = ['string', 'number', 'boolean']

/** The rows with a value that contains the text, whatever its letter case. */
function searchRows<Row extends object>(rows: readonly Row[], text: string): readonly Row[] {
  if (text === '') return rows
  const wanted = text.toLowerCase()
  return rows.filter((row) =>
    Object.values(row).some((value) => searchable.includes(typeof value) && String(value).toLowerCase().includes(wanted)),
  )
}

/** Search, order and pages of a table that holds all its rows. */
export function usePagedRows<Row extends object>(
  rows: () => readonly Row[],
  { sortKey, descending = false, natural = false, perPage = 50 }: { sortKey: keyof Row; descending?: boolean; natural?: boolean; perPage?: number },
) {
  const search = ref('')
  const pageSize = ref(perPage)
  const { sort, setSort, ariaSort } = useSorting(sortKey, descending)

  const found = computed(() => searchRows(rows(), search.value))
  const sorted = computed(() => sortRows(found.value, sort.value.key, { descending: sort.value.descending, missingLast: true, natural }))
  const { page, pageCount, shown } = usePages(() => sorted.value, () => pageSize.value)

  // Not when the rows are loaded anew: whoever reads a page stays on it.
  watch([search, pageSize], () => {
    page.value = 1
  })

  /** Back to the first page of all rows in their first order. The page size stays. */
  function reset(): void {
    search.value = ''
    page.value = 1
    sort.value = { key: sortKey, descending }
  }

  return { search, pageSize, page, pageCount, found, shown, setSort, ariaSort, reset }
}
