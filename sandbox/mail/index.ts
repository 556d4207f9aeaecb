import type { Portal } from '../portal'
import { mailRows } from './rows'

export function mail(portal: Portal): void {
  portal.sample.services.mail = mailRows()
}
