import type { Portal } from '../portal'
import { websiteActions } from './actions'
import { websiteBackups } from './backups'
import { domainLookup } from './lookup'
import { websiteOrder } from './order'
import { websiteRows } from './rows'
import { websites } from './service'

export function webhosting(portal: Portal): void {
  portal.sample.services.webhosting = websiteRows()
  websites(portal)
  websiteActions(portal)
  websiteBackups(portal)
  websiteOrder(portal)
  domainLookup(portal)
}
