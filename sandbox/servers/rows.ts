import { daysAgo } from '../rows'
import { type Row, signIn } from '../sample'

export const serverRow = (id: number, hostname: string, status: string, ordered: Date): Row => ({
  server_id: id,
  account_lid: signIn.login,
  server_hostname: hostname,
  server_status: status,
  server_custid: 7,
  server_date: Math.floor(ordered.getTime() / 1000),
  server_comment: `Rack 12, shelf ${id - 78}\nCustomers IP 192.0.2.${id}\nnot for customers`,
  server_extra: '{"hd":[14,17,17]}',
  repeat_invoices_cost: 129,
  services_name: 'Dedicated Server',
})

const statuses = {
  'atlas.example.net': 'active',
  'borealis.example.net': 'active',
  'cygnus.example.net': 'active',
  'قاعدة-البيانات.example': 'active',
  'eridanus.example.net': 'pending',
  'fornax.example.net': 'pending-setup',
  'gemini.example.net': 'expired',
  'hydra.example.net': 'canceled',
}

export const serverRows = () =>
  Object.entries(statuses).map(([hostname, status], index) => serverRow(index + 80, hostname, status, daysAgo(status.startsWith('pending') ? 2 : 400 + 45 * index)))
