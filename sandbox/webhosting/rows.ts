import { addressOf, serviceRows } from '../rows'

const names = [
  'www.example.com', 'blog.example.org', 'portfolio.example.net', 'магазин.example', 'wiki.example.org', 'forum.example.net', 'events.example.com',
  'overdue.example.com', 'closed-shop.example.com',
]

export const websiteRows = () => serviceRows(names, ({ name, index, status }) => ({
  website_id: index + 300,
  website_hostname: name,
  website_username: `site${index}`,
  website_ip: addressOf('webhosting', index),
  website_extra_ips: index === 1 ? '203.0.113.160' : '',
  website_status: name.startsWith('overdue') ? 'suspended' : status,
  website_comment: index === 1 ? 'Company blog' : '',
  repeat_invoices_cost: 9.95,
  services_name: 'Standard Web Hosting',
}))
