import type { Context } from 'hono'
import { html } from 'hono/html'
import type { Portal } from '../portal'
import { amountLeft, dueUnder, payFromFunds, payInvoices } from './cart'

/** These gateways want a form, the others an address. */
const formGateways = ['payu', 'ccavenue', 'cashfree', 'btcpay']

/** Plays the payment gateways: one page on which the customer pays, is refused or turns back. */
export function gateways({ api, site, sample }: Portal): void {
  api.get('/pay/:method/:labels', (context) => {
    const { method, labels } = context.req.param()
    const list = labels.split(',')
    if (dueUnder(sample, list).length === 0) return context.json({ message: 'There is nothing to pay under these labels.' }, 400)
    if (method === 'prepay') {
      if (payFromFunds(sample, list)) return context.json({ type: 'single' })
      return context.json({ message: 'Your prepaid funds don\'t cover these invoices.' }, 400)
    }
    const items = { method, labels, back: context.req.query('redirectUrl') ?? '' }
    if (formGateways.includes(method)) return context.json({ type: 'submit', action: '/gateway', method: 'POST', items })
    return context.json({ type: 'redirect', redirect: `/gateway?${new URLSearchParams(items).toString()}` })
  })

  const checkout = (context: Context, { method, labels, back }: Record<string, unknown>) =>
    context.html(html`<!doctype html>
<meta name="viewport" content="width=device-width">
<title>Sample gateway</title>
<style>body { max-width: 30rem; margin: 4rem auto; padding: 0 1rem; font: 1.1rem/1.5 sans-serif } button { font: inherit }</style>
<h1>Sample gateway for ${method}</h1>
<p>${labels}: ${amountLeft(sample, String(labels).split(','))}</p>
<form method="post" action="/gateway/payment">
  <input type="hidden" name="method" value="${method}">
  <input type="hidden" name="labels" value="${labels}">
  <input type="hidden" name="back" value="${back}">
  <button name="outcome" value="paid">Pay</button>
  <button name="outcome" value="refused">Be refused</button>
  <a href="${back}">Turn back</a>
</form>`)

  site.get('/gateway', (context) => checkout(context, context.req.query()))
  site.post('/gateway', async (context) => checkout(context, await context.req.parseBody()))
  site.post('/gateway/payment', async (context) => {
    const { method, labels, back, outcome } = await context.req.parseBody()
    if (outcome === 'paid') payInvoices(sample, String(labels).split(','), String(method))
    return context.redirect(String(back), 303)
  })
}
