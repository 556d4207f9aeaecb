import { addressOf, serviceRows } from '../rows'

const names = ['panel.example.com', 'reseller.example.net', 'clients.example.org', '']

export const licenseRows = () => serviceRows(names, ({ name, index, status }) => ({
  license_id: index + 20,
  license_ip: addressOf('licenses', index),
  license_hostname: name,
  license_key: '',
  license_status: status,
  repeat_invoices_cost: '12.00',
  services_name: 'Control Panel License',
}))
