import type { Portal } from '../portal'
import { floatingIpOrder } from './order'
import { floatingIpRows } from './rows'
import { floatingIpService } from './service'

export function floatingIps(portal: Portal): void {
  portal.sample.services.floating_ips = floatingIpRows()
  floatingIpService(portal)
  floatingIpOrder(portal)
}
