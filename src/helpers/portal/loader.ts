import { changeCount } from './changes'
import { consoleLine, type ConsoleLines } from './consoleLine'
import { dataApi } from './fetchWrapper'
import { reader, type Shape } from './fieldsOf'
import { forThisSession } from './session'

/** The address to GET, or another request that changes nothing. Null asks for nothing, and drops what is under way. */
export type Request = string | { method: 'post' | 'put'; url: string; body?: object } | null

export const loadState = () => ({
  loading: false,
  /** Why the last load failed, until the next one starts. */
  error: null as unknown,
  /** The load that runs is nobody's wish but the frame's, which keeps an open screen fresh: it shows only when it brings something. */
  refreshing: false,
})
export type LoadState = ReturnType<typeof loadState>

/**
 * The way in which a store or a screen loads one thing. A load never rejects: it resolves false when there is no answer or
 * `take` can't read it. When the screen asks once more before the first answer is there, only the second answer counts, and
 * both loads end with it. When the customer has changed something meanwhile, the answer may still show the old state: the
 * load then asks again.
 */
export function loader(lines?: ConsoleLines) {
  let newest: Promise<boolean>
  return function load(state: LoadState, request: Request, take: (answer: unknown) => void): Promise<boolean> {
    // Where it overtakes one that the screen has asked for, it answers for that: a failure must not pass for "none".
    const refreshing = state.refreshing && !state.loading
    if (!refreshing) Object.assign(state, { loading: request !== null, error: null })
    if (request === null) return newest = Promise.resolve(false)

    const before = changeCount()
    const end = (read: () => void): boolean | Promise<boolean> => {
      if (own !== newest) return newest
      if (before !== changeCount()) return load(state, request, take)
      state.loading = false
      try {
        read()
        consoleLine(lines, 'done')
        return true
      } catch (failure) {
        consoleLine(lines, 'failed')
        if (!refreshing) state.error = failure ?? {}
        return false
      }
    }
    const exchange = typeof request === 'string' ? dataApi.get(request) : dataApi[request.method](request.url, request.body)
    const own: Promise<boolean> = exchange.then((answer) => end(() => take(answer)), (failure: unknown) => end(() => { throw failure }))
    return newest = own
  }
}

/** Waits for a load, but for some seconds only: no button may stay dead because the portal hangs. Resolves false then, too. */
export function patiently(load: Promise<boolean>): Promise<boolean> {
  const patience = new Promise<false>((resolve) => { setTimeout(resolve, 5000, false) })
  return forThisSession(Promise.race([load, patience]))
}

/** Reads an answer into a store, and only the fields of its shape: a further one could replace `loading` or an action. */
export function takeFields(store: object, shape: Record<string, Shape>, answer: unknown): void {
  const fields = reader(shape)(answer)
  for (const name of Object.keys(shape)) Reflect.set(store, name, fields[name])
}
