import type { Portal } from '../portal'
import { link, serviceArea } from '../services'
import { filterTypes } from './choices'
import { firewalls } from './firewalls'
import { scrubIpRows } from './rows'

export function scrubIps(portal: Portal): void {
  portal.sample.services.scrub_ips = scrubIpRows()
  const firewallOf = firewalls(portal)
  portal.api.get('/scrub_ips/filter_types', (context) => context.json({ filters: filterTypes }))
  serviceArea(portal, {
    module: 'scrub_ips',
    links: [link('invoices', 'Invoices', 'fas fa-file-invoice-dollar'), link('cancel', 'Cancel Scrub IP', 'fas fa-ban')],
    record: (row) => ({
      serviceType: { services_name: row.services_name, services_cost: row.repeat_invoices_cost },
      linkDisplay: false,
      extraInfoTables: {
        scrub_ips: { title: 'Connection Information', rows: [{ desc: 'IP', value: row.scrub_ip_ip }, { desc: 'Scrubbing', value: 'Enabled' }] },
      },
      filter_firewall: firewallOf(String(row.scrub_ip_ip)),
    }),
  })
}
