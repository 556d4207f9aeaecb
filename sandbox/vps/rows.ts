import { addressOf, pick, serviceRows } from '../rows'

const vpsNames = [
  'web1.example.com', 'web2.example.com', 'db-primary.example.com', 'db-replica.example.com', 'mail.example.org',
  'прокси.example', '', 'münchen.example.org', 'خادم.example', 'build-and-integration-runner-number-eleven.eu-central.example.com',
  'サーバー.example', ...Array.from({ length: 17 }, (_, index) => `worker${index + 1}.example.com`),
]

export const vpsRows = () => serviceRows(vpsNames, ({ name, index, status }) => ({
  vps_id: index + 12,
  vps_hostname: name,
  vps_ip: status === 'pending' ? '' : addressOf('vps', index),
  ...(index === 0 && { vps_extra_ips: '198.51.100.12' }),
  vps_vzid: `vps${index + 12}`,
  vps_status: status,
  vps_vnc: '203.0.113.7',
  vps_comment: index === 3 ? 'Replica for the shop' : '',
  repeat_invoices_cost: 6 * (1 + (index % 4)),
  services_name: pick(['KVM Linux VPS Slice', 'KVM Windows VPS Slice', 'KVM Storage VPS Slice'], index),
}))

const quickserverNames = ['render.example.net', 'games.example.net', 'video.example.net', '解析.example', 'staging.example.net', 'metrics.example.net']

export const quickserverRows = () => serviceRows(quickserverNames, ({ name, index, status }) => ({
  qs_id: index + 40,
  qs_hostname: name,
  qs_ip: addressOf('quickservers', index),
  qs_vzid: `qs${index + 40}`,
  qs_status: status,
  qs_comment: null,
  repeat_invoices_cost: '49.00',
  services_name: 'Rapid Deploy Server',
}))
