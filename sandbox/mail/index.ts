import type { Portal } from '../portal'
import { delisting } from './delist'
import { mailLog } from './log'
import { mailOrder } from './order'
import { mailReports } from './reports'
import { mailRows } from './rows'
import { denyRules } from './rules'
import { mailService } from './service'

export function mail(portal: Portal): void {
  portal.sample.services.mail = mailRows()
  // The service comes first: it refuses the ids that the account doesn't hold.
  for (const part of [mailService, mailOrder, denyRules, delisting, mailLog, mailReports]) part(portal)
}
