import type { Portal } from '../portal'
import { billedChanges } from './billedChanges'
import { domainOrder } from './order'
import { createRegistry } from './registry'
import { domainRows } from './rows'
import { domainService } from './service'
import { domainSettings } from './settings'

export function domains(portal: Portal): void {
  portal.sample.services.domains = domainRows()
  const registry = createRegistry(portal.sample)
  domainOrder(portal, registry)
  domainService(portal, registry)
  domainSettings(portal, registry)
  billedChanges(portal, registry)
}
