import { addressOf, pick, serviceRows } from '../rows'
import { packageOf } from './packages'

const names = ['panel.example.com', 'reseller.example.net', 'clients.example.org', '']

/** What a license's row takes from its package. */
export function packageFields(id: unknown) {
  const { services_id = 0, services_name = '', services_cost = '' } = packageOf(id) ?? {}
  return { license_type: services_id, services_name, cost: services_cost, repeat_invoices_cost: services_cost }
}

/** A plain one, one with an activation key, a cPanel license, and one without a host name. */
export const licenseRows = () => serviceRows(names, ({ name, index, status }) => ({
  ...packageFields(pick([10945, 5070, 10682, 5032], index)),
  license_id: index + 20,
  license_ip: addressOf('licenses', index),
  license_hostname: name,
  license_key: name && `SAMPLE-KEY-${index + 20}`,
  license_status: status,
}))
