import type { Portal } from '../portal'
import { ticketRows } from './rows'

export function tickets(portal: Portal): void {
  portal.sample.tickets = ticketRows()
}
