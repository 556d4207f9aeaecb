import type { Portal } from '../portal'
import { serverActions } from './actions'
import { vpsOrder } from './order'
import { quickservers } from './quickservers'
import { quickserverRows, vpsRows } from './rows'
import { vps } from './service'

/** Rapid-deploy servers are virtual servers of another kind. */
export function virtualServers(portal: Portal): void {
  portal.sample.services.vps = vpsRows()
  portal.sample.services.quickservers = quickserverRows()
  vpsOrder(portal)
  vps(portal)
  quickservers(portal)
  serverActions(portal)
}
