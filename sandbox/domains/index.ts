import type { Portal } from '../portal'
import { domainRows } from './rows'

export function domains(portal: Portal): void {
  portal.sample.services.domains = domainRows()
}
