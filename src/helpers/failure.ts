/** What the portal says when it refuses a request. Which fields it sends depends on the resource, and all may be missing. */
export interface ApiError {
  message?: string
  text?: string
  error?: string
  errors?: string[]
  field?: string
}

const texts = ['message', 'text', 'error', 'field'] as const

/** Reads a rejection, whatever it is: the portal's body, the platform's network error, or nothing at all. */
export function apiError(failure: unknown): ApiError {
  if (typeof failure === 'string') return { message: failure }
  if (typeof failure !== 'object' || failure === null) return {}
  const source: Record<string, unknown> = failure instanceof Error ? { message: failure.message } : { ...failure }
  const error: ApiError = {}
  for (const name of texts) {
    const value = source[name]
    if (typeof value === 'string' && value !== '') error[name] = value
  }
  const errors = typeof source.errors === 'string' ? [source.errors] : Object.values(source.errors ?? {})
  const lines = errors.filter((line) => typeof line === 'string' && line !== '')
  if (lines.length > 0) error.errors = lines.map(String)
  return error
}

/** The one text that tells the customer why a request was refused; null when the portal gave none. */
export function failureText(failure: unknown): string | null {
  const { errors, text, message, error } = apiError(failure)
  return errors?.join('<br>') ?? text ?? message ?? error ?? null
}
