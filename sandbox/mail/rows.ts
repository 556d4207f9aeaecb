import { addressOf, serviceRows } from '../rows'

const names = ['mb30', 'mb31', 'mb32-newsletters-and-order-confirmations-of-the-european-shops']

export const mailRows = () => serviceRows(names, ({ name, index, status }) => ({
  mail_id: index + 30,
  mail_username: name,
  mail_ip: addressOf('mail', index),
  mail_status: status,
  mail_comment: index === 1 ? 'Invoices and reminders' : '',
  repeat_invoices_cost: 1,
  services_name: 'Mail Relay',
}))
