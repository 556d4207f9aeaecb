import { apiUrl } from '@/helpers/portal/apiUrl'
import type { OAuthSession } from '@/stores/auth.store'

type Answer =
  | ({ type: 'oauth_success' } & OAuthSession)
  | { type: 'oauth_2fa_required'; oauth_token: string }
  | { type: 'oauth_link_required'; oauth_token: string; email?: string; display_name?: string }
  | { type: 'oauth_error'; message?: string }

const types = ['oauth_success', 'oauth_2fa_required', 'oauth_link_required', 'oauth_error']

const isAnswer = (data: unknown): data is Answer =>
  typeof data === 'object' && data !== null && 'type' in data && types.includes(String(data.type))

let waiting = new AbortController()

/**
 * Lets the customer sign in at an outside provider, in the portal's pop-up window, and resolves with what it reports.
 * A window that is closed without an answer tells nobody: the next call takes the place of the one that waits.
 */
export function askProvider(provider: string): Promise<Answer> {
  waiting.abort()
  const turn = waiting = new AbortController()
  window.open(apiUrl(['oauth'], { provider, origin: location.origin }), 'oauth', 'width=600,height=600')
  return new Promise((resolve) => {
    addEventListener('message', ({ origin, data }) => {
      if (origin !== new URL(apiUrl()).origin || !isAnswer(data)) return
      turn.abort()
      resolve(data)
    }, { signal: turn.signal })
  })
}
