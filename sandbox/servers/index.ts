import type { Portal } from '../portal'
import { serverRows } from './rows'

export function servers(portal: Portal): void {
  portal.sample.services.servers = serverRows()
}
