import type { Context } from 'hono'
import { html } from 'hono/html'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { isCoupon } from '../coupons'
import type { Portal } from '../portal'
import { publicSite } from './publicSite'
import { banners, columnsOf, figures, type Signup, signups, statuses, visits, visitsOn } from './rows'

const fileTypes = new Map([
  ['xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
  ['xls', 'application/vnd.ms-excel'],
  ['csv', 'text/csv'],
  ['pdf', 'application/pdf'],
])
const hues = { default: 'secondary', pending: 'info', paid: 'success', failed: 'danger', locked: 'danger', rejected: 'danger' }

const withStatus = (scope: string | undefined) => signups.filter(({ status }) => scope === 'all' || status === scope)
const csvLine = (cells: unknown[]) => `${cells.map((cell) => `"${String(cell).replaceAll('"', '""')}"`).join(',')}\r\n`
const periodOf = ({ req }: Context) => Math.min(Number(req.query('days')) || 30, 365)

export function affiliate(portal: Portal): void {
  const { api, sample } = portal
  const commission = () => Number(sample.account.affiliate_amount || 100)

  function cellsOf(signup: Signup) {
    const row = columnsOf(signup, commission())
    const first = [row.ID, String(html`${row.SID}`), row.Service, row['Signup Date'], row['Activation Date']]
    const badge = `<span class="badge text-bg-${hues[signup.status]}">${signup.status}</span>`
    if (signup.status === 'paid') return [...first, `<b>${row['Paid Amount']}</b>`, row['Paid Date'], row['Days Active'], badge]
    return signup.status === 'failed' ? [...first, badge, row.Reason] : [...first, row['Days Active'], badge]
  }
  api.get('/affiliate/signups', (context) => context.json({ data: withStatus(context.req.query('st')).map(cellsOf) }))

  api.get('/affiliate/download', (context) => {
    const { st: scope, ex: format = '' } = context.req.query()
    const rows = withStatus(scope).map((signup) => columnsOf(signup, commission()))
    const type = fileTypes.get(format)
    if (!type || !rows[0]) return context.json({ text: 'There is no such export.' }, 400)
    const content = format === 'csv' ? [Object.keys(rows[0]), ...rows.map(Object.values)].map(csvLine).join('') : 'The sample portal fills only the CSV file.'
    return context.body(content, 200, { 'Content-Type': type, 'Content-Disposition': `attachment; filename="signups-${scope}.${format}"` })
  })

  api.post('/affiliate/dock_setup', async (context) => {
    const { coupon, title, description } = fieldsOf({ coupon: '', title: '', description: '' }, await context.req.json())
    if (!coupon || !title || !description) return context.json({ text: 'Coupon, title and description are required.' }, 400)
    if (isCoupon(coupon)) return context.json({ text: 'This coupon is taken. Please choose another name.' }, 409)
    Object.assign(sample.account, { referrer_coupon: coupon, affiliate_dock_title: title, affiliate_dock_description: description })
    return context.json({ text: '<br>Your landing page was saved.' })
  })

  api.post('/affiliate/payment_setup', async (context) => {
    const { affiliate_payment_method: method, affiliate_paypal: address } = fieldsOf({ affiliate_payment_method: '', affiliate_paypal: '' }, await context.req.json())
    if (!['paypal', 'prepay', 'not set'].includes(method)) return context.json({ text: 'Please choose a payout method.' }, 400)
    if (method === 'paypal' && !address.includes('@')) return context.json({ text: 'Please enter your PayPal address.' }, 400)
    Object.assign(sample.account, { affiliate_payment_method: method, affiliate_paypal: address })
    return context.json({ text: '<br>Your payout method was saved.' })
  })

  api.get('/affiliate/banners', (context) => context.json(banners))

  api.get('/affiliate/sales_graph', (context) => context.json(Object.fromEntries(statuses.map((status) =>
    [status, figures(periodOf(context), (day) => withStatus(status).filter(({ age }) => age === day).length)]))))
  api.get('/affiliate/traffic_graph', (context) => context.json(figures(periodOf(context), visitsOn)))

  api.get('/affiliate/rich_report', (context) => {
    const rows = statuses.map((status) => {
      const { length } = withStatus(status)
      const worth = status === 'paid' || status === 'pending' ? length * commission() : 0
      return `<tr><td>${status}</td><td>${length}</td><td>$${worth.toFixed(2)}</td></tr>`
    })
    return context.json({
      text: `<p>You have referred <b>${signups.length}</b> customers in the last year.</p>
        <table class="table table-striped"><thead><tr><th>Status</th><th>Sign-ups</th><th>Commission</th></tr></thead><tbody>${rows.join('')}</tbody></table>`,
    })
  })
  api.get('/affiliate/web_traffic', (context) => context.json(visits(new URL(context.req.url).origin, sample.account.account_id)))

  publicSite(portal)
}
