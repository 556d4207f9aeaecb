import type { Portal } from '../portal'
import { backupOrder } from './order'
import { backupRows } from './rows'
import { backups } from './service'

export function storage(portal: Portal): void {
  portal.sample.services.backups = backupRows()
  backups(portal)
  backupOrder(portal)
}
