import type { Portal } from '../portal'
import { floatingIpRows } from './rows'

export function floatingIps(portal: Portal): void {
  portal.sample.services.floating_ips = floatingIpRows()
}
