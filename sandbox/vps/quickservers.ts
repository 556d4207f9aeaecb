import type { Portal } from '../portal'
import { link, serviceArea } from '../services'
import { powerActions, systemName } from './service'

export function quickservers(portal: Portal): void {
  portal.sample.services.quickservers?.forEach((row) => {
    Object.assign(row, { qs_name: `rapid${Number(row.qs_id) % 4}`, cost: row.repeat_invoices_cost, qs_vnc_port: 5900 + Number(row.qs_id) })
  })
  powerActions(portal, 'quickservers', ['start', 'stop', 'restart', 'eject_cd'])
  serviceArea(portal, {
    module: 'quickservers',
    links: [
      link('view_desktop', 'View Desktop', 'fas fa-desktop'),
      link('backup', 'Backup', 'material-icons', 'backup'),
      link('restore', 'Restore', 'fas fa-clock-rotate-left'),
      link('reinstall_os', 'Reinstall OS', 'fab fa-linux'),
      link('insert_cd', 'Insert CD', 'fas fa-compact-disc'),
      link('eject_cd', 'Eject CD', 'fas fa-eject'),
      link('traffic_usage', 'Traffic Usage', 'fas fa-tachometer-alt'),
      link('change_timezone', 'Change Time Zone', 'material-icons', 'alarm'),
      link('reverse_dns', 'Reverse DNS', 'fas fa-atlas'),
      link('reset_password', 'Reset Password', 'material-icons', 'password'),
      link('setup_vnc', 'Setup VNC', 'fas fa-plug'),
      link('invoices', 'Invoices', 'fas fa-file-invoice-dollar'),
      link('cancel', 'Cancel Server', 'fas fa-ban'),
    ],
    record: (row) => ({
      os_template: systemName(row.qs_os),
      serviceMaster: { qs_id: 9, qs_name: row.qs_name, qs_ip: '203.0.113.90', qs_hdsize: 960, qs_hdfree: 820, qs_ram: 65_536, qs_cores: 16 },
      service_disk_total: '960 GB',
      service_disk_used: '140 GB',
      disk_percentage: 15,
      memory: '64GB',
      hdd: '960GB',
      token: 'sample-token',
      service_overview_extra: { vnc_information: `203.0.113.90:${row.qs_vnc_port}`, spice_information: '' },
      extraInfoTables: {
        ip_info: { title: 'IP Information', rows: [{ desc: 'Main IP', value: row.qs_ip }, { desc: 'Gateway', value: '192.0.2.1' }] },
        addons: { title: 'Addons', rows: [{ desc: 'Additional IP', value: 'none' }] },
      },
    }),
  })
}
