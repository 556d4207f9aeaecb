import type { Portal } from '../portal'
import { websiteActions } from './actions'
import { websiteBackups } from './backups'
import { domainLookup } from './lookup'
import { websiteOrder } from './order'
import { websiteRows } from './rows'
import { websites } from './service'

export function webhosting(portal: Portal): void {
  portal.sample.services.webhosting = websiteRows()
  // Nobody has ever changed the label that PHP gives to these answers.
  portal.api.use('/websites/*', async (context, next) => {
    await next()
    if (context.res.headers.get('Content-Type')?.includes('json')) context.header('Content-Type', 'text/html; charset=UTF-8')
  })
  websites(portal)
  websiteActions(portal)
  websiteBackups(portal)
  websiteOrder(portal)
  domainLookup(portal)
}
