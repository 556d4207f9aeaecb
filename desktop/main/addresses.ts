import { isIPv6 } from 'node:net'
import { paymentReturn } from '../../src/router/paymentReturn'

/** Where the program's files lie, as addresses and paths. */
export interface Places {
  /** The page document, without a route. */
  page: string
  bridge: string
  icon: string
  trayIcon: string
  /** The portal's origin, to which payments come back. */
  portal: string
}

/** Only these leave the program: a page could otherwise start other programs with an address. */
export function isOutsideAddress(address: string): boolean {
  return URL.canParse(address) && ['http:', 'https:', 'mailto:', 'tel:'].includes(new URL(address).protocol)
}

/** Without brackets, the end of an IPv6 address would pass for a port. */
export function sshAddress(ip: string): string {
  return `ssh://root@${isIPv6(ip) ? `[${ip}]` : ip}`
}

/**
 * A payment ends at an address of the portal that stands for a screen of the program, as it does when the page is served
 * by the portal. Gives that screen's route.
 */
export function returnRoute(address: string, portal: string): string | null {
  if (!URL.canParse(address)) return null
  const { origin, pathname, search } = new URL(address)
  return origin === portal && paymentReturn.test(pathname) ? pathname + search : null
}
