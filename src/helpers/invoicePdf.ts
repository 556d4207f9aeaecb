import { portalUrl } from './portalUrl'

/** The portal's PDF of one invoice; `module` is the type of the service that it bills. */
export const invoicePdf = (module: string, id: number): string =>
  portalUrl('pdf.php', { choice: 'view_invoice', module, id: String(id) })

/** The portal's PDF of all the account's invoices. */
export const allInvoicesPdf = (): string => portalUrl('pdf.php', { choice: 'view_invoices' })
