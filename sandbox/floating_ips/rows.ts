import { addressOf, serviceRows } from '../rows'

/** A floating IP has no name, only the address that it leads to. The second leads nowhere yet. */
const targets = ['198.51.100.2', '']

export const floatingIpRows = () => serviceRows(targets, ({ name: target, index, status }) => ({
  floating_ip_id: index + 70,
  floating_ip_ip: addressOf('floating_ips', index),
  floating_ip_target_ip: target,
  floating_ip_status: status,
  repeat_invoices_cost: 3,
  services_name: 'Floating IP',
}))
