import { daysAgo, serviceRows } from '../rows'
import { isoDay } from '../sample'

const names = [
  'example.com', 'example.org', 'example.net', 'παράδειγμα.example', 'harbour-books.example', 'springfield-bakery.example',
  'old-campaign.example', 'bücher.example', 'summer-fair.example', 'new-venture.example', 'photo-club.example',
  'the-association-of-the-friends-of-the-old-harbour-lighthouse.example',
]

export const domainRows = () => serviceRows(names, ({ name, index, status }) => ({
  domain_id: index + 500,
  domain_hostname: name,
  domain_status: status,
  domain_expire_date: isoDay(daysAgo(index * 37 - 200)),
  cost: '15.00',
  repeat_invoices_cost: 15,
  services_name: 'Domain Name Registration',
}))
