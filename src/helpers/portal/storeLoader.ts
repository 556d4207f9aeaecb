import { api } from './fetchWrapper'
import { reader, type Shape } from './fieldsOf'

/** How a store's last load stands: `error` says why it failed, until the next one starts. */
export const loadState = () => ({ loading: false, error: null as unknown })

/**
 * The way in which a store loads one thing. A load never rejects: it resolves false when there is no answer or `take`
 * can't read it, and writes `failedLine` to the console. Only the newest counts; one that was overtaken ends as that one does.
 */
export function storeLoader(failedLine: string) {
  let newest: Promise<boolean>
  return function load(state: ReturnType<typeof loadState>, url: string, take: (answer: unknown) => void): Promise<boolean> {
    state.loading = true
    state.error = null
    const own: Promise<boolean> = api.get(url)
      .then((answer) => {
        if (own !== newest) return newest
        take(answer)
        state.loading = false
        return true
      })
      .catch((failure: unknown) => {
        if (own !== newest) return newest
        console.log(failedLine)
        state.error = failure
        state.loading = false
        return false
      })
    newest = own
    return own
  }
}

/** Reads an answer into a store, and only the fields of its shape: a further one could replace `loading` or an action. */
export function takeFields(store: object, shape: Record<string, Shape>, answer: unknown): void {
  const fields = reader(shape)(answer)
  for (const name of Object.keys(shape)) Reflect.set(store, name, fields[name])
}
