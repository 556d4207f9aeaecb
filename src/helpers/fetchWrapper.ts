import { useAuthStore } from '@/stores/auth.store'
import { apiError } from './failure'

type Credentials = { sessionId: string } | { 'X-API-KEY': string } | Record<string, never>

/** The session leaves the page only for the portal's API: its base address ends in "/apiv2". */
function isApiUrl(url: string): boolean {
  return url.includes('/apiv2/') || new URL(url, location.href).pathname === '/apiv2'
}

function credentialsFor(url: string): Credentials {
  const { sessionId, apiKey } = useAuthStore()
  if (!isApiUrl(url)) return {}
  if (sessionId) return { sessionId }
  if (apiKey) return { 'X-API-KEY': apiKey }
  return {}
}

/** A late refusal of an earlier session must not end the one that the customer has opened since. */
function refusesCurrentSession(status: number, url: string, sent: Credentials): boolean {
  const signedIn = Object.keys(useAuthStore().user).length > 0
  return (status === 401 || status === 403) && signedIn && JSON.stringify(sent) === JSON.stringify(credentialsFor(url))
}

async function send<T>(method: string, url: string, body?: unknown, signsOut = true): Promise<T | null> {
  console.log(`sending a ${method} request to ${url}`)
  const credentials = credentialsFor(url)
  const request: RequestInit = { method, headers: { ...credentials, 'Content-Type': 'application/json' } }
  if (body) request.body = JSON.stringify(body)

  const response = await fetch(url, request)
  const isJson = response.headers.get('Content-Type')?.includes('application/json') ?? false
  const answer: T | null = isJson ? await response.json() : null
  if (response.ok) return answer

  if (signsOut && refusesCurrentSession(response.status, url, credentials)) await useAuthStore().logout()
  // Only the portal's reason: the answer to a refused order can hold the password that was sent with it.
  console.log(apiError(answer))
  throw answer
}

/**
 * The only way to the portal's API. The caller names the answer's type; null stands for an answer without JSON.
 * A refused request rejects with the portal's answer: read it with `apiError` or `failureText`.
 */
export const fetchWrapper = {
  get: <T>(url: string) => send<T>('GET', url),
  /** For the sign-out request itself, whose refusal must not start another sign-out. */
  getNoLogout: <T>(url: string) => send<T>('GET', url, undefined, false),
  post: <T>(url: string, body?: unknown) => send<T>('POST', url, body),
  put: <T>(url: string, body?: unknown) => send<T>('PUT', url, body),
  patch: <T>(url: string, body?: unknown) => send<T>('PATCH', url, body),
  delete: <T>(url: string) => send<T>('DELETE', url),
}
