import type { Portal } from '../portal'
import { pick } from '../rows'
import { hoursAgo, origin, recipient, sender, subject } from './traffic'

const accepted = { delivered: 1, code: 250, response: '2.0.0 Message accepted' }
const outcomes = [
  { delivered: null, code: null, response: null },
  accepted,
  accepted,
  { delivered: 0, code: 550, response: '5.1.1 <unknown>: No such user here' },
  { delivered: 2, code: 451, response: '4.7.1 Greylisted, try again later' },
]

export function mailLog({ api }: Portal): void {
  const mails = Array.from({ length: 310 }, (_, index) => ({
    id: (0x19a4c0 - index * 7).toString(16),
    created: hoursAgo(index * 2.3),
    to: recipient(index),
    from: sender(index),
    subject: subject(index),
    origin: origin(index),
    ...pick(outcomes, index),
  }))

  api.get('/mail/:id/log', (context) => {
    const query = context.req.query()
    const { delivered, startDate = '', endDate } = query
    const found = mails.filter((mail) =>
      (['to', 'from', 'subject', 'origin'] as const).every((name) => mail[name].toLowerCase().includes(query[name]?.toLowerCase() ?? ''))
      && (!delivered || String(mail.delivered) === delivered)
      && mail.created >= startDate
      // An end without a time of day means all of that day.
      && (!endDate || mail.created.slice(0, endDate.length) <= endDate))
    const limit = Number(query.limit) || 25
    const start = (Number(query.page ?? 1) - 1) * limit
    return context.json({ total: found.length, limit, emails: found.slice(start, start + limit) })
  })
}
