import type { Portal } from '../portal'
import { link, serviceArea } from '../services'

export function backups(portal: Portal): void {
  serviceArea(portal, {
    module: 'backups',
    links: [
      link('login', 'Control Panel', 'fas fa-arrow-right-to-bracket'),
      link('invoices', 'Invoices', 'fas fa-file-invoice-dollar'),
      link('welcome_email', 'Resend Welcome Email', 'material-icons', 'email'),
      link('cancel', 'Cancel Storage', 'fas fa-ban'),
    ],
    record: (row) => ({
      serviceMaster: { backup_id: 3, backup_name: row.backup_name, backup_ip: '203.0.113.30' },
      extraInfoTables: {
        ip_info: { title: 'IP Information', rows: [{ desc: 'Main IP', value: row.backup_ip }, { desc: 'Gateway', value: '192.0.2.1' }] },
      },
    }),
  })
  portal.api.get('/backups/:id/login', (context) => context.json({ location: `${new URL(context.req.url).origin}/panel` }))
  portal.site.get('/panel', (context) => context.html('<!doctype html><title>Storage panel</title><h1>Storage panel</h1>'))
}
