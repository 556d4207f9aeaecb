import { addressOf, pick, serviceRows } from '../rows'

const names = ['storage1', 'storage2', 'storage3', 'storage-for-the-long-term-archive-of-the-accounting-department', 'storage5']

export const backupRows = () => serviceRows(names, ({ name, index, status }) => ({
  backup_id: index + 5,
  backup_name: name,
  backup_cost: 5,
  backup_username: `st${index + 5}`,
  backup_ip: addressOf('backups', index),
  backup_status: status,
  backup_comment: index === 1 ? 'Nightly dumps' : '',
  repeat_invoices_cost: 5,
  services_name: pick(['Storage 500 GB', 'Storage 1 TB'], index),
}))
