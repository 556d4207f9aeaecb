import type { Portal } from '../portal'
import { ticketDesk } from './desk'
import { ticketList } from './list'
import { ticketRows } from './rows'

export function tickets(portal: Portal): void {
  portal.sample.tickets = ticketRows()
  ticketList(portal)
  ticketDesk(portal)
}
