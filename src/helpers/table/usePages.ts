import { computed, ref, watch } from 'vue'

/** The page size that stands for "all rows on one page". */
export const allRows = -1

/** There is always at least one page. */
export const countPages = (rows: number, size: number) => (size === allRows ? 1 : Math.max(1, Math.ceil(rows / size)))

const paged = <Row>(rows: readonly Row[], page: number, size: number) =>
  size === allRows ? rows : rows.slice((page - 1) * size, page * size)

/** The pages of a list. The number stays while that page exists, else it becomes the last. */
export function usePages<Row>(rows: () => readonly Row[], size: () => number) {
  const page = ref(1)
  const pageCount = computed(() => countPages(rows().length, size()))
  watch(pageCount, (last) => { page.value = Math.min(page.value, last) }, { flush: 'sync' })
  return { page, pageCount, shown: computed(() => paged(rows(), page.value, size())) }
}
