import type { Portal } from '.'
import type { Row, Sample } from './sample'

const ticketStatuses = { 4: 'In Progress', 5: 'On Hold', 6: 'Closed', 7: 'Open' }

/** By module key: how its card is headed, and the fields that name one service. */
const cards: Record<string, { icon: string; heading: string; prefix: string; title: string }> = {
  vps: { icon: 'server', heading: 'VPS', prefix: 'vps', title: 'hostname' },
  quickservers: { icon: 'bolt', heading: 'Rapid Deploy Servers', prefix: 'qs', title: 'hostname' },
  servers: { icon: 'database', heading: 'Dedicated Servers', prefix: 'server', title: 'hostname' },
  webhosting: { icon: 'globe', heading: 'Web Hosting', prefix: 'website', title: 'hostname' },
  domains: { icon: 'at', heading: 'Domain Registrations', prefix: 'domain', title: 'hostname' },
  mail: { icon: 'envelope', heading: 'Mail Services', prefix: 'mail', title: 'username' },
  backups: { icon: 'hdd', heading: 'Storage', prefix: 'backup', title: 'username' },
  licenses: { icon: 'certificate', heading: 'Licenses', prefix: 'license', title: 'ip' },
  ssl: { icon: 'lock', heading: 'SSL Certificates', prefix: 'ssl', title: 'hostname' },
  floating_ips: { icon: 'network-wired', heading: 'Floating IPs', prefix: 'floating_ip', title: 'ip' },
  scrub_ips: { icon: 'shield-alt', heading: 'Scrub IPs', prefix: 'scrub_ip', title: 'ip' },
}

/** Only these can be entered from the home screen. */
const withPanel = ['backups', 'webhosting']

/** An empty map leaves the portal as an empty list. */
const mapOrList = (entries: [string, string][]) => (entries.length > 0 ? Object.fromEntries(entries) : [])

function summary(sample: Sample, module: string, { prefix, title }: { prefix: string; title: string }) {
  const active = (sample.services[module] ?? []).filter((row: Row) => row[`${prefix}_status`] === 'active')
  const links = active.map((row): [string, string] => {
    const id = String(row[`${prefix}_id`])
    return [id, String(row[`${prefix}_${title}`] || `${module} ${id}`)]
  })
  return {
    count: active.length,
    links: mapOrList(links),
    ...(withPanel.includes(module) && { ex_links: mapOrList(links.map(([id]) => [id, 'login'])) }),
  }
}

export function home({ api, sample }: Portal): void {
  api.get('/home', (context) => {
    const unpaid = sample.invoices.filter((invoice) => !invoice.paid)
    return context.json({
      full_name: sample.account.name,
      email: sample.account.account_lid,
      currency: 'USD',
      last_login: '2026-01-15 10:30:00',
      last_login_ip: '198.51.100.23',
      balance: sample.funds.toFixed(2),
      invoice_list: unpaid.length,
      amount: unpaid.reduce((sum, invoice) => sum + invoice.amount, 0).toFixed(2),
      tickets: sample.tickets.slice(0, 5),
      ticketStatus: ticketStatuses,
      ticketStatusView: ticketStatuses,
      details: { modules: cards },
      services: Object.fromEntries(Object.entries(cards).map(([module, card]) => [module, summary(sample, module, card)])),
      AFFILIATE_AMOUNT: sample.account.affiliate_amount,
    })
  })
}
