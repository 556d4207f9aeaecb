import type { Portal } from '../portal'
import { bandwidthGraphs } from './graphs'
import { serverOrders } from './order'
import { serverRows } from './rows'
import { serverService } from './service'

export function servers(portal: Portal): void {
  portal.sample.services.servers = serverRows()
  serverService(portal)
  serverOrders(portal)
  bandwidthGraphs(portal)
}
