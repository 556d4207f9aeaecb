const units = [[86_400, 'd'], [3600, 'h'], [60, 'm']] as const

/** `time` is in seconds since 1970. One that lies ahead comes from a clock that differs, and counts as now. */
export function timeAgo(time: number | null, now = Date.now()): string {
  if (time === null) return ''
  const seconds = Math.max(0, Math.floor(now / 1000 - time))
  const [length, unit] = units.find(([length]) => seconds >= length) ?? [1, 's']
  return `${Math.floor(seconds / length)}${unit} ago`
}
