import { serviceRows } from '../rows'

const names = ['secure.example.com', 'checkout-for-wholesale-and-returning-customers.eu-central.example.org']

export const certificateRows = () => serviceRows(names, ({ name, index, status }) => ({
  ssl_id: index + 60,
  ssl_hostname: name,
  ssl_order_id: `A${index + 9000}`,
  ssl_company: 'Sample Company',
  ssl_status: status,
  repeat_invoices_cost: 30,
  services_name: 'Domain Validated Certificate',
}))
