import { addressOf, serviceRows } from '../rows'

const names = [
  'www.example.com', 'blog.example.org', 'portfolio.example.net', 'магазин.example', 'wiki.example.org', 'forum.example.net', 'events.example.com',
]

export const websiteRows = () => serviceRows(names, ({ name, index, status }) => ({
  website_id: index + 300,
  website_hostname: name,
  website_username: `site${index}`,
  website_ip: addressOf('webhosting', index),
  website_status: status,
  website_comment: '',
  repeat_invoices_cost: 9.95,
  services_name: 'Standard Web Hosting',
}))
