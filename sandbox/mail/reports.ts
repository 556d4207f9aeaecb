import type { Portal } from '../portal'
import { origin, recipient, sender } from './traffic'

const mailsByPeriod = new Map(Object.entries({ all: 48_200, billing: 6900, month: 5400, '7d': 1480, '24h': 230, day: 140, '1h': 12 }))

/** Spreads mails over addresses as real traffic is spread: a few get most. */
function volume(mails: number, addressOf: (index: number) => string): Record<string, number> {
  const counts: Record<string, number> = {}
  for (let mail = 1; mail <= mails; mail++) {
    const address = addressOf(Math.floor((mails / mail) ** 1.1))
    counts[address] = (counts[address] ?? 0) + 1
  }
  return counts
}

export function mailReports({ api }: Portal): void {
  api.get('/mail/:id/deliverability', (context) => {
    const byDomain = context.req.query('filter_domain') === '1'
    const length = byDomain ? 120 : 180
    const stat = { bounced: 1260, delivered: 46_940 }
    /** The row's share of a total; the shares rise with `place` and add up to all of it. */
    const share = (total: number, place: number) => Math.round(total * ((place + 1) / length) ** 2) - Math.round(total * (place / length) ** 2)
    const percentOf = (bounced: number, delivered: number) => (100 * bounced) / (bounced + delivered)
    const table_data = Array.from({ length }, (_, index) => {
      const [bounced, delivered] = [share(stat.bounced, (index * 7) % length), share(stat.delivered, index)]
      return [byDomain ? `customer${index + 1}.example` : `branch${index + 1}@example.com`, bounced, delivered, percentOf(bounced, delivered).toFixed(2)]
    })
    const col1 = byDomain ? 'Domain' : 'Sender'
    return context.json({ col1, header: `Bounces by ${col1}`, percent: percentOf(stat.bounced, stat.delivered), stat, table_data })
  })

  api.get('/mail/:id/stats', (context) => {
    const mails = mailsByPeriod.get(context.req.query('time') ?? '')
    if (!mails) return context.json({ message: 'There is no such period.' }, 400)
    return context.json({
      usage: mails,
      currencySymbol: '$',
      cost: (1 + mails * 0.0002).toFixed(2),
      received: mails,
      sent: Math.floor(mails * 0.974),
      volume: { to: volume(mails, recipient), from: volume(mails, (index) => (index === 4 ? '' : sender(index))), ip: volume(mails, origin) },
    })
  })
}
