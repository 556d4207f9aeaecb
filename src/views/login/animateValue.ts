const DURATION = 1000

/** Counts from 0 up to a number within a second, as evenly as its size allows. The portal may send it as text, such as "1,204". */
export function animateValue(count: number | string | undefined, show: (value: number, isLast: boolean) => void): void {
  const end = Number(String(count).replace(/\D/g, ''))
  if (end === 0) return
  const deadline = Date.now() + DURATION
  const step = () => {
    const left = Math.max(deadline - Date.now(), 0) / DURATION
    const value = Math.round(end * (1 - left))
    if (value === end) clearInterval(timer)
    show(value, value === end)
  }
  const timer = setInterval(step, Math.max(50, Math.floor(DURATION / end)))
  step()
}
