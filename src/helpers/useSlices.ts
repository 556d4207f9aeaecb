import { onScopeDispose, shallowRef, triggerRef, watch } from 'vue'

const firstSlice = 60
const furtherSlices = 400

/**
 * Hands a long list over in slices, the first at once and one more with every frame, so that a screen stands in an
 * instant and answers clicks while the rest is drawn. `drawAll` brings the rest at once, for printing.
 */
export function useSlices<Row>(rows: () => readonly Row[]) {
  const slices = shallowRef<Row[][]>([])
  let drawn = 0
  let frame = 0

  function add(count: number): void {
    slices.value.push(rows().slice(drawn, drawn + count))
    triggerRef(slices)
    drawn += count
  }

  function drawNext(): void {
    if (drawn >= rows().length) return
    add(furtherSlices)
    frame = requestAnimationFrame(drawNext)
  }

  function drawAll(): void {
    while (drawn < rows().length) add(furtherSlices)
  }

  watch(
    rows,
    () => {
      cancelAnimationFrame(frame)
      slices.value = []
      drawn = 0
      add(firstSlice)
      // One frame later, the first rows are on the screen.
      frame = requestAnimationFrame(() => {
        frame = requestAnimationFrame(drawNext)
      })
    },
    { immediate: true },
  )
  onScopeDispose(() => cancelAnimationFrame(frame))

  return { slices, drawAll }
}
