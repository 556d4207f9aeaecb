/** What the portal says when it refuses a request. Which fields it sends depends on the resource, and all may be missing. */
export interface ApiError {
  message?: string
  text?: string
  error?: string
  errors?: string[]
  field?: string
}

/** Stands for an answer that came, but isn't the portal's word on the request. */
export const unreadable = () => new SyntaxError('unreadable answer')

/** There was no connection, or no answer that can be read: nobody can tell whether the portal has acted. */
export const isUnanswered = (failure: unknown): boolean => failure instanceof TypeError || failure instanceof SyntaxError

/** A request that changes nothing simply fails: of a missing answer only the reason stays, and no doubt. */
export const plainFailure = (failure: unknown): unknown => (isUnanswered(failure) ? apiError(failure) : failure)

const texts = ['message', 'text', 'error', 'field'] as const

/** Some resources answer a list as their `message`: of texts, or of entries with a `text` each. */
const entryText = (entry: unknown) => (typeof entry === 'object' && entry !== null && 'text' in entry ? entry.text : entry)

/** Reads a rejection, whatever it is: the portal's body, the platform's own error, or nothing at all. */
export function apiError(failure: unknown): ApiError {
  if (typeof failure === 'string') return { message: failure }
  if (failure instanceof SyntaxError) return { message: 'The portal sent an answer that can\'t be read.' }
  if (failure instanceof TypeError) return { message: 'The portal can\'t be reached. Please check your connection.' }
  if (failure instanceof Error) return { message: failure.message }
  if (typeof failure !== 'object' || failure === null) return {}
  const source: Record<string, unknown> = { ...failure }
  const error: ApiError = {}
  for (const name of texts) {
    const value = source[name]
    if (typeof value === 'string' && value !== '') error[name] = value
  }
  const errors = typeof source.errors === 'string' ? [source.errors] : Object.values(source.errors ?? {})
  const listed = Array.isArray(source.message) ? source.message.map(entryText) : []
  const lines = [...errors, ...listed].filter((line) => typeof line === 'string' && line !== '')
  if (lines.length > 0) error.errors = lines.map(String)
  return error
}

/** The one text that tells the customer why a request was refused, as markup; null when the portal gave none. */
export function failureText(failure: unknown, lineBreak = '<br>'): string | null {
  const { errors, text, message, error } = apiError(failure)
  return errors?.join(lineBreak) ?? text ?? message ?? error ?? null
}

/** For the banner, which shows plain text, of a screen whose data didn't arrive: an empty list must not pass for "nothing there". */
export function loadFailureText(failure: unknown): string {
  return `Not everything could be loaded. ${failureText(failure, ' ') ?? 'Please try again later.'}`
}
