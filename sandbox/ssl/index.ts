import type { Portal } from '../portal'
import { certificateRows } from './rows'

export function ssl(portal: Portal): void {
  portal.sample.services.ssl = certificateRows()
}
