import { isHostname } from '../hostnames'
import type { Portal } from '../portal'
import type { Row } from '../sample'
import { openTicket } from '../tickets/rows'
import { extraIpsOf, notActive, websiteOf } from './service'

const ipCost = 3
const cancel_link = 'https://www.vantorellix.example/cancel'

/** Extra addresses, their names, and the move from another host. What they change stays changed. */
export function websiteActions({ api, sample }: Portal): void {
  const names = new Map<string, string>()
  let soldIps = 0

  const namesOf = (row: Row) => Object.fromEntries(
    [String(row.website_ip), ...extraIpsOf(row)].filter(Boolean).map((ip) => [ip, names.get(ip) ?? row.website_hostname]),
  )

  api.get('/websites/:id/buy_ip', (context) => {
    const ipsDetails = extraIpsOf(websiteOf(sample, context.req.param('id'))).map((ip) => ({ ip, cancel_link }))
    return context.json({ ipsDetails, ipCost, currencySymbol: '$' })
  })
  api.post('/websites/:id/buy_ip', async (context) => {
    const row = websiteOf(sample, context.req.param('id'))
    if ((await context.req.json<Row>()).action !== 'buy_ip') return context.json({ text: 'There is no such action.' }, 400)
    if (row.website_status !== 'active') return context.json(notActive, 409)
    const ip = `203.0.113.${160 + ++soldIps}`
    row.website_extra_ips = [...extraIpsOf(row), ip].join(' ')
    sample.bill({ module: 'webhosting', service: Number(row.website_id), description: `Additional IP ${ip}`, amount: ipCost })
    return context.json({ text: `The address <b>${ip}</b> belongs to your website now.` })
  })

  api.get('/websites/:id/reverse_dns', (context) => context.json({ ips: namesOf(websiteOf(sample, context.req.param('id'))) }))
  api.post('/websites/:id/reverse_dns', async (context) => {
    const own = namesOf(websiteOf(sample, context.req.param('id')))
    const entries = Object.entries((await context.req.json<{ ips: Record<string, string> }>()).ips)
    for (const [ip, name] of entries) {
      if (!(ip in own)) return context.json({ text: `${ip} doesn't belong to this website.` }, 422)
      if (!isHostname(name)) return context.json({ text: `The name of ${ip} is no host name.` }, 422)
    }
    for (const [ip, name] of entries) names.set(ip, name)
    return context.json({ text: `<p>${entries.length} name(s) updated.</p>` })
  })

  api.post('/websites/:id/migration', async (context) => {
    const row = websiteOf(sample, context.req.param('id'))
    const { custPortal, ctrlPanel } = await context.req.json<Row>()
    if (row.website_status !== 'active') return context.json(notActive, 409)
    if (!custPortal && !ctrlPanel) return context.json({ text: 'Please name the customer portal or the control panel of your current host.' }, 422)
    const { ticketmaskid } = openTicket(sample, `Migration of ${row.website_hostname}`)
    return context.json({ text: `<p>Ticket <b>${ticketmaskid}</b> is open for your migration.</p>` })
  })
}
