import type { Portal } from '../portal'
import { certificateRows } from './rows'
import { certificates } from './service'

export function ssl(portal: Portal): void {
  portal.sample.services.ssl = certificateRows()
  certificates(portal)
}
