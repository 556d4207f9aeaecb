import type { Portal } from '../portal'
import { daysAgo } from '../rows'
import type { Ticket } from '../sample'

export const statusCounts = (tickets: Ticket[]) =>
  ['Open', 'On Hold', 'In Progress', 'Closed'].map((title) => ({
    ticketstatustitle: title,
    st_count: tickets.filter(({ ticketstatustitle }) => ticketstatustitle === title).length,
  }))

const matches = ({ ticketid, ticketmaskid, subject }: Ticket, search: string) =>
  `${ticketid} ${ticketmaskid} ${subject}`.toLowerCase().includes(search.trim().toLowerCase())

const countFrom = (text: string | undefined, otherwise: number) => (/^[1-9]\d*$/.test(text ?? '') ? Number(text) : otherwise)

export function ticketList({ api, sample }: Portal): void {
  api.get('/tickets', (context) => {
    const { view = 'all', period = '30', search = '', sortdir, ...query } = context.req.query()
    const since = period === 'all' ? 0 : daysAgo(countFrom(period, 30)).getTime() / 1000
    const recent = sample.tickets.filter(({ lastactivity }) => lastactivity >= since)
    const found = recent.filter((ticket) => ['all', ticket.ticketstatustitle].includes(view) && matches(ticket, search))
    if (sortdir === '0') found.reverse()
    const limit = countFrom(query.limit, 50)
    const pages = Math.max(1, Math.ceil(found.length / limit))
    const currentPage = Math.min(countFrom(query.page, 1), pages)
    const offset = (currentPage - 1) * limit
    return context.json({
      ima: 'client',
      custid: sample.account.account_id,
      view,
      selected_period: period,
      currentPage,
      limit,
      pages,
      offset,
      total: { tickets: found.length },
      st_count: statusCounts(recent),
      tickets: found.slice(offset, offset + limit),
    })
  })

  api.post('/tickets', async (context) => {
    const { search } = await context.req.json<{ search: string }>()
    return context.json(sample.tickets.filter((ticket) => matches(ticket, search)).map(({ ticketid, ticketmaskid, ticketstatusid, subject, lastactivity }) => ({
      ticketid, ticketmaskid, ticketstatusid, subject,
      lastactivity_time: new Date(lastactivity * 1000).toLocaleString('en-US', { dateStyle: 'medium', timeStyle: 'short' }),
    })))
  })
}
