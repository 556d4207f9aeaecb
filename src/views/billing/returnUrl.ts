import { settings } from '@/settings'
import { isPackaged } from '@/helpers/isPackaged'
import { hasPortalCookie, portalUrl } from '@/helpers/portalUrl'

/**
 * An address of this page for those who send the customer back to it, such as a payment gateway. Packaged files have
 * none: the portal's address stands in, and the desktop shell opens the program's own page when it meets it.
 */
export function returnUrl(path: string): string {
  return (isPackaged ? new URL(settings.portalUrl).origin : location.origin) + path
}

/** The portal's page that charges a stored card for invoices. */
export function cardPaymentUrl(labels: string): string {
  const path = `pay/cc/${labels}`
  return hasPortalCookie() ? `/${path}` : portalUrl(path)
}

/** A web server refuses such an address, and its answer would leave open whether something was paid. */
export const isTooLong = (address: string): boolean => address.length > 6000
