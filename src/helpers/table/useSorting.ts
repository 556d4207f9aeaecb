import { shallowRef } from 'vue'

/** Which column orders a table, and how its headings tell and change that. */
export function useSorting<Key extends PropertyKey>(key: Key, descending = false) {
  const sort = shallowRef({ key, descending })

  /** The same heading again turns the order round. */
  function setSort(key: Key): void {
    sort.value = { key, descending: sort.value.key === key && !sort.value.descending }
  }

  function ariaSort(key: Key): 'ascending' | 'descending' | undefined {
    if (sort.value.key !== key) return undefined
    return sort.value.descending ? 'descending' : 'ascending'
  }

  return { sort, setSort, ariaSort }
}
