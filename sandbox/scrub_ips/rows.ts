import { addressOf, serviceRows } from '../rows'

/** The types of the services that the addresses come from. The third belongs to none. */
const sources = ['vps', 'floating_ips', '']

export const scrubIpRows = () => serviceRows(sources, ({ name: module, index, status }) => ({
  scrub_ip_id: index + 140,
  scrub_ip_ip: addressOf('scrub_ips', index),
  scrub_ip_status: status,
  scrub_ip_service_module: module,
  scrub_ip_service_id: [12, 70][index] ?? 0,
  repeat_invoices_cost: 5,
  services_name: 'Scrub IP',
}))
