import { settings } from '@/settings'

/** What the portal answers is followed to web pages only: other addresses could run as a script. */
export const isWebAddress = (address = ''): boolean => /^https?:\/\//i.test(address)

/** The web page that an address of the portal names; one without a host is the portal's own. Null when it names none. */
export function webAddress(address: string | null | undefined): string | null {
  const base = `${settings.portalUrl}/`
  if (!address?.trim() || !URL.canParse(address, base)) return null
  const { href } = new URL(address, base)
  return isWebAddress(href) ? href : null
}
