import type { Portal } from '../portal'
import { cards } from './cards'
import { cart } from './cart'
import { gateways } from './gateways'
import { invoices } from './invoices'
import { prepays } from './prepays'
import { invoiceRows } from './rows'

export function billing(portal: Portal): void {
  portal.sample.invoices.push(...invoiceRows())
  cart(portal)
  cards(portal)
  invoices(portal)
  prepays(portal)
  gateways(portal)
}
