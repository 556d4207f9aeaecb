import { moduleLink } from '@/helpers/moduleLink'
import type { Portal } from '.'
import type { Row } from './sample'

interface Table {
  module: string
  prefix: string
  label?: string
  search: string[]
  extra?: string[]
}

const tables: Table[] = [
  { module: 'vps', prefix: 'vps', label: 'VPS', search: ['vps_id', 'vps_hostname', 'vps_ip', 'vps_vzid'], extra: ['vps_status'] },
  { module: 'quickservers', prefix: 'qs', label: 'Rapid Deploy Server', search: ['qs_id', 'qs_hostname', 'qs_ip'] },
  { module: 'webhosting', prefix: 'website', label: 'Website', search: ['website_id', 'website_hostname', 'website_username', 'website_ip'] },
  { module: 'domains', prefix: 'domain', label: 'Domain', search: ['domain_id', 'domain_hostname'] },
  { module: 'backups', prefix: 'backup', label: 'Storage', search: ['backup_id', 'backup_username', 'backup_ip'] },
  { module: 'servers', prefix: 'server', search: ['server_hostname'] },
  { module: 'floating_ips', prefix: 'floating_ip', search: ['floating_ip_id', 'floating_ip_ip'] },
]

export function search({ api, sample }: Portal): void {
  const rowsOf = ({ module, prefix, search, extra = [] }: Table, key: number) =>
    (sample.services[module] ?? []).map((row: Row) => {
      const id = `${prefix}_id`
      const values = search.filter((field) => field !== id).map((field) => row[field])
      return [key, ...extra.map((field) => row[field]), String(row[id]), ...values]
    })

  api.get('/search', (context) => {
    const text = context.req.query('search')
    // An order's long reference is known to the portal alone.
    if (text !== undefined) return context.json({ results: text === 'ORDER-REFERENCE-18' ? [[0, 'active', '12', 'web1.example.com', text]] : [] })
    return context.json({
      results: tables.flatMap(rowsOf),
      tables: Object.fromEntries(
        tables.map(({ module, ...table }, key) => [key, { ...table, id: `${table.prefix}_id`, table: module, link: `/${moduleLink(module)}/` }]),
      ),
    })
  })
}
