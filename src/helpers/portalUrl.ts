import { settings } from '@/settings'
import { useAuthStore } from '@/stores/auth.store'

/** Only a page of the portal's own origin has its cookie. From elsewhere, as from packaged files, the session has to be in the address. */
export const hasPortalCookie = (): boolean => location.origin === new URL(settings.portalUrl).origin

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
