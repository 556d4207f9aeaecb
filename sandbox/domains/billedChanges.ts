import type { Context } from 'hono'
import type { Portal } from '../portal'
import { type Domain, offersWhois, type Registry, whoisCost } from './registry'

const path = '/domains/:id{[0-9]+}'
const renewal = 'Domain renewal'
const privacy = 'Whois privacy'

/** Renewal and whois privacy. Both go past the cart to the gateway, and take effect once they are paid. */
export function billedChanges({ api, sample }: Portal, { asked }: Registry): void {
  const isDue = ({ row }: Domain, what: string) =>
    sample.invoices.some(({ module, service, description, paid }) => module === 'domains' && service === row.domain_id && !paid && description.startsWith(what))

  function bill(context: Context, what: string, amount: number, carryOut: () => void) {
    const { row, awaited } = asked(context)
    const invoice = sample.bill({ module: 'domains', service: Number(row.domain_id), description: `${what} — ${row.domain_hostname}`, amount })
    awaited.set(invoice, carryOut)
    const { origin } = new URL(context.req.url)
    const labels = `SERVICEdomains${row.domain_id}`
    const query = new URLSearchParams({ method: 'paypal', labels, back: `${origin}/pay/paypal/${labels}/done` })
    return context.json({ text: `Invoice <b>${invoice}</b> is ready to be paid.`, payUrl: `${origin}/gateway?${query.toString()}` })
  }

  api.get(`${path}/renew`, (context) => {
    const domain = asked(context)
    return context.json({
      renewCost: Number(domain.row.cost),
      whoisCost,
      whoisAvailable: offersWhois(domain.row.domain_hostname),
      currencySymbol: '$',
      expiryDate: domain.row.domain_expire_date,
      alreadyInvoiced: domain.isRenewed || isDue(domain, renewal),
      invoicePaid: domain.isRenewed,
    })
  })
  api.post(`${path}/renew`, async (context) => {
    const { whois_privacy } = await context.req.json<{ whois_privacy: string }>()
    const domain = asked(context)
    const { row } = domain
    if (!['enable', 'disable'].includes(whois_privacy)) return context.json({ text: 'Whois privacy is either enabled or disabled.' }, 400)
    if (domain.isRenewed || isDue(domain, renewal)) return context.json({ text: 'This renewal is invoiced already.' }, 400)
    const withWhois = whois_privacy === 'enable' && offersWhois(row.domain_hostname)
    return bill(context, renewal, Number(row.cost) + (withWhois ? whoisCost : 0), () => {
      Object.assign(domain, { isRenewed: true, whoisPrivacy: withWhois })
      row.domain_expire_date = String(row.domain_expire_date).replace(/^\d+/, (year) => String(Number(year) + 1))
      row.domain_status = 'active'
    })
  })

  api.get(`${path}/whois`, (context) => {
    const { row, whoisPrivacy } = asked(context)
    return context.json({ available: offersWhois(row.domain_hostname), cost: whoisCost, currencySymbol: '$', whoisPrivacy: whoisPrivacy ? 'enabled' : 'disabled' })
  })
  api.post(`${path}/whois`, async (context) => {
    const { action } = await context.req.json<{ action: string }>()
    const domain = asked(context)
    if (action === 'disableCancel' && domain.whoisPrivacy) {
      domain.whoisPrivacy = false
      return context.json({ text: 'Your contact is public again.' })
    }
    if (action !== 'order' || domain.whoisPrivacy || !offersWhois(domain.row.domain_hostname)) return context.json({ text: 'That can\'t be done for this domain.' }, 400)
    if (isDue(domain, privacy)) return context.json({ text: 'Whois privacy is invoiced already: its invoice is in your cart.' }, 400)
    return bill(context, privacy, whoisCost, () => { domain.whoisPrivacy = true })
  })
}
