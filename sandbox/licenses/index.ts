import type { Portal } from '../portal'
import { licenseOrder } from './order'
import { licenseRows } from './rows'
import { licenseService } from './service'

export function licenses(portal: Portal): void {
  portal.sample.services.licenses = licenseRows()
  licenseService(portal)
  licenseOrder(portal)
}
