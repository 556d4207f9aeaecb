import { onScopeDispose, shallowRef, watch } from 'vue'

const firstSlice = 60
const furtherSlices = 400

/**
 * Hands a long list over in slices, the first at once and one more with every frame, so that a screen stands in an
 * instant and answers clicks while the rest is drawn. `drawAll` brings the rest at once, for printing.
 */
export function useSlices<Row>(rows: () => readonly Row[]) {
  const slices = shallowRef<Row[][]>([])
  let current = 0
  let drawn = 0
  let frame = 0

  function next(count: number): Row[] {
    const slice = rows().slice(drawn, drawn + count)
    drawn += slice.length
    current++
    return slice
  }

  /** Drops what is left of the list before this one. */
  const currentSlices = () => slices.value.slice(0, current)

  function drawNext(): void {
    const drawnBefore = currentSlices()
    const isComplete = drawn >= rows().length
    slices.value = isComplete ? drawnBefore : [...drawnBefore, next(furtherSlices)]
    if (!isComplete) frame = requestAnimationFrame(drawNext)
  }

  function drawAll(): void {
    cancelAnimationFrame(frame)
    slices.value = [...currentSlices(), next(Infinity)]
  }

  watch(
    rows,
    () => {
      cancelAnimationFrame(frame)
      current = 0
      drawn = 0
      // The further rows of before go one frame later: taking thousands away takes longer than drawing the first new ones.
      slices.value = [next(firstSlice), ...slices.value.slice(1)]
      frame = requestAnimationFrame(() => {
        frame = requestAnimationFrame(drawNext)
      })
    },
    { immediate: true },
  )
  onScopeDispose(() => cancelAnimationFrame(frame))

  return { slices, drawAll }
}
