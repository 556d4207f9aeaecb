import { watch } from 'vue'

/**
 * For rows that are deleted without a question. Tells whether a click can be meant for the row that it has hit: a newer list may
 * just have moved that one under the pointer.
 */
export function useSettledRows(keys: () => unknown[]): () => boolean {
  let movedAt = 0
  watch(keys, (now, before) => {
    if (before.some((key, place) => key !== now[place])) movedAt = Date.now()
  }, { flush: 'post' })
  return () => Date.now() - movedAt >= 500
}
