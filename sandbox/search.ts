import { moduleLink } from '@/helpers/moduleLink'
import type { Portal } from './portal'
import { prefixes, type Row, type ServiceModule } from './sample'

interface Table {
  label?: string
  search: string[]
  extra?: string[]
}

const tables: Record<ServiceModule, Table> = {
  vps: { label: 'VPS', search: ['vps_id', 'vps_hostname', 'vps_ip', 'vps_vzid'], extra: ['vps_status'] },
  quickservers: { label: 'Rapid Deploy Server', search: ['qs_id', 'qs_hostname', 'qs_ip'] },
  webhosting: { label: 'Website', search: ['website_id', 'website_hostname', 'website_username', 'website_ip'] },
  domains: { label: 'Domain', search: ['domain_id', 'domain_hostname'] },
  backups: { label: 'Storage', search: ['backup_id', 'backup_username', 'backup_ip'] },
  servers: { search: ['server_hostname'] },
  floating_ips: { search: ['floating_ip_id', 'floating_ip_ip'] },
  scrub_ips: { label: 'Scrub IP', search: ['scrub_ip_id', 'scrub_ip_ip'] },
  mail: { search: ['mail_id', 'mail_username', 'mail_ip'] },
  licenses: { label: 'License', search: ['license_id', 'license_ip', 'license_hostname'] },
  ssl: { label: 'SSL Certificate', search: ['ssl_id', 'ssl_hostname'] },
}

export function search({ api, sample }: Portal): void {
  const rowsOf = ([module, { search, extra = [] }]: [string, Table], key: number) =>
    (sample.services[module] ?? []).map((row: Row) => {
      const id = `${prefixes[module]}_id`
      const values = search.filter((field) => field !== id).map((field) => row[field])
      return [key, ...extra.map((field) => row[field]), String(row[id]), ...values]
    })

  api.get('/search', (context) => {
    const text = context.req.query('search')
    // An order's long reference is known to the portal alone.
    if (text !== undefined) return context.json({ results: text === 'ORDER-REFERENCE-18' ? [[0, 'active', '12', 'web1.example.com', text]] : [] })
    return context.json({
      results: Object.entries(tables).flatMap(rowsOf),
      tables: Object.fromEntries(
        Object.entries(tables).map(([module, table], key) => [
          key,
          { ...table, id: `${prefixes[module]}_id`, prefix: prefixes[module], table: module, link: `/${moduleLink(module)}/` },
        ]),
      ),
    })
  })
}
