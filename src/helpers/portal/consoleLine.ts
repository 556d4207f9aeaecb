/** A name, as in "vps cancel", which "success" or "failed" follows; or the lines themselves. */
export type ConsoleLines = string | { done?: string; failed?: string }

/** Writes how a request has ended. Fixed words only: an answer can hold a password or a key. */
export function consoleLine(lines: ConsoleLines | undefined, end: 'done' | 'failed'): void {
  const { done, failed = 'api failed' } = typeof lines === 'string' ? { done: `${lines} success`, failed: `${lines} failed` } : lines ?? {}
  const line = end === 'done' ? done : failed
  if (line) console.log(line)
}
