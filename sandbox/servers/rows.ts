import { serviceRows } from '../rows'

const names = ['atlas.example.net', 'borealis.example.net', 'cygnus.example.net', 'قاعدة-البيانات.example']

export const serverRows = () => serviceRows(names, ({ name, index, status }) => ({
  server_id: index + 80,
  server_hostname: name,
  server_status: status,
  server_custid: 7,
  repeat_invoices_cost: 129,
  services_name: 'Dedicated Server',
}))
