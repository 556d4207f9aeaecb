import type { Portal } from '../portal'
import { licenseRows } from './rows'

export function licenses(portal: Portal): void {
  portal.sample.services.licenses = licenseRows()
}
