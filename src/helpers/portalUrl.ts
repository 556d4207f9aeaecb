import { settings } from '@/settings'
import { useAuthStore } from '@/stores/auth.store'

/**
 * The address of a portal page outside the API. Such a page gets no session header, so the customer's own pages carry
 * the session in their address; with `session: false` it stays away.
 */
export function portalUrl(path: string, query: Record<string, string> = {}, { session = true } = {}): string {
  const values = new URLSearchParams(query)
  if (session) {
    values.set('use_variable_sessionid', 'true')
    values.set('sessionid', useAuthStore().sessionId ?? '')
  }
  const search = values.toString()
  return `${settings.portalUrl}/${path}${search && `?${search}`}`
}
