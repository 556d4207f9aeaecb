import type { Portal } from '../portal'
import { link, serviceArea } from '../services'
import type { Domain, Registry } from './registry'

const isPending = ({ row }: Domain) => String(row.domain_status).startsWith('pending')

function record(domain: Domain) {
  const { row, contact, errors, nameservers, whoisPrivacy } = domain
  const expiry = `${row.domain_expire_date} 00:00:00`
  return {
    serviceInfo: { ...row, ...Object.fromEntries(Object.entries(contact).map(([name, value]) => [`domain_${name}`, value])) },
    serviceType: { services_id: 10673, services_name: row.services_name, services_module: 'domains' },
    billingDetails: { service_frequency: 'Yearly', next_date: expiry, service_currency: 'USD', service_currency_symbol: '$', service_cost_info: row.cost },
    errors: errors.length > 0 && errors,
    domain_logs: isPending(domain) ? [] : [{ time: '2026-01-05 10:00:00', action: 'Registration', result: 'Done' }],
    allInfo: isPending(domain) ? [] : { attributes: { expiredate: expiry, nameserver_list: nameservers.map((name) => ({ name })) } },
    whoisPrivacy: whoisPrivacy ? 'enabled' : 'disabled',
  }
}

export function domainService(portal: Portal, registry: Registry): void {
  portal.api.use('/domains/*', (_context, next) => {
    registry.settle()
    return next()
  })

  serviceArea(portal, {
    module: 'domains',
    links: [
      link('renew', 'Renew', 'fas fa-rotate'),
      link('nameservers', 'Nameservers', 'material-icons', 'dns'),
      link('contact', 'Contact', 'fas fa-address-card'),
      link('dnssec', 'DNSSEC', 'fas fa-lock'),
      link('whois', 'Whois Privacy', 'fas fa-user-shield'),
      link('transfer', 'Transfer Status', 'fas fa-right-left'),
      link('invoices', 'Invoices', 'fas fa-file-invoice-dollar'),
      link('welcome_email', 'Resend Welcome Email', 'material-icons', 'email'),
      link('cancel', 'Cancel Domain', 'fas fa-ban'),
    ],
    record: (row) => record(registry.domainOf(row)),
  })

  portal.api.get('/domains/:id{[0-9]+}/transfer', (context) => {
    const domain = registry.asked(context)
    if (!domain.isTransfer) return context.json({ transfer: false, message: 'This domain was registered here, not transferred.' })
    const info = isPending(domain)
      ? { status: 'pending_owner', statusText: 'The owner has yet to approve the transfer.', transferrable: 1, transferType: 'reg2reg', reason: '' }
      : { status: 'completed', statusText: 'The domain has arrived.' }
    return context.json({ transfer: true, info })
  })
}
