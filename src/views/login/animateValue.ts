const DURATION = 1000

/** Counts from 0 up to a number within a second, as evenly as its size allows. */
export function animateValue(end: number, show: (value: number) => void): void {
  const deadline = Date.now() + DURATION
  const step = () => {
    const left = Math.max(deadline - Date.now(), 0) / DURATION
    const value = Math.round(end * (1 - left))
    if (value === end) clearInterval(timer)
    show(value)
  }
  const timer = setInterval(step, Math.max(50, Math.floor(DURATION / end)))
  step()
}
