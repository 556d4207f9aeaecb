import type { Portal } from '../portal'
import { websiteRows } from './rows'

export function webhosting(portal: Portal): void {
  portal.sample.services.webhosting = websiteRows()
}
