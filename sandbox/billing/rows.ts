import { backupRows } from '../backups/rows'
import { domainRows } from '../domains/rows'
import { licenseRows } from '../licenses/rows'
import { mailRows } from '../mail/rows'
import { daysAgo, pick } from '../rows'
import { type Invoice, isoDay, prefixes } from '../sample'
import { certificateRows } from '../ssl/rows'
import { quickserverRows, vpsRows } from '../vps/rows'
import { websiteRows } from '../webhosting/rows'

const serverInvoice = (): Invoice => ({
  id: 90_001, date: isoDay(daysAgo(3)), module: 'servers', service: 80, description: 'Dedicated Server 80 monthly', amount: 129,
  currency: 'USD', paid: false, paidOn: null, paymentType: null,
})

/** The first service of each type, at the price that its page names. */
function billedServices() {
  const services = { vps: vpsRows(), webhosting: websiteRows(), domains: domainRows(), quickservers: quickserverRows(), backups: backupRows() }
  return Object.entries(services).map(([module, [row = {}]]) =>
    ({ module, service: Number(row[`${prefixes[module]}_id`]), amount: Number(row.repeat_invoices_cost) }))
}

function otherInvoices(): Invoice[] {
  const services = billedServices()
  return Array.from({ length: 90 }, (_, index) => {
    const paid = index > 4 && index !== 17
    const date = isoDay(daysAgo(index * 15))
    return {
      id: 90_000 - index * 7,
      date,
      ...pick(services, index),
      description: pick(['VPS 12 monthly', 'Website 300 monthly', 'Domain renewal — example.com', 'Rapid Deploy Server 40', 'Storage 5 monthly'], index),
      currency: 'USD',
      paid,
      paidOn: paid ? date : null,
      paymentType: paid ? pick(['paypal', 'cc', 'prepay'], index) : null,
    }
  })
}

/** The last bill of each license, certificate and mail relay. */
function settledInvoices(): Invoice[] {
  const services = Object.entries({ licenses: licenseRows(), ssl: certificateRows(), mail: mailRows() })
    .flatMap(([module, rows]) => rows.map((row) => ({ module, row })))
  return services.map(({ module, row }, index) => {
    const date = isoDay(daysAgo(5 + index * 2))
    return {
      id: 89_000 - index * 7,
      date,
      module,
      service: Number(row[`${prefixes[module]}_id`]),
      description: String(row.services_name),
      amount: Number(row.repeat_invoices_cost),
      currency: 'USD',
      paid: true,
      paidOn: date,
      paymentType: 'cc',
    }
  })
}

export const invoiceRows = () => [serverInvoice(), ...otherInvoices(), ...settledInvoices()]
