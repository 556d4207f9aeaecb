import type { Portal } from '../portal'
import type { Invoice } from '../sample'

const paymentTypes: Record<string, { id: number | string; name: string }> = {
  paypal: { id: 10, name: 'PayPal' },
  cc: { id: '11', name: 'Credit Card' },
  prepay: { id: 2, name: 'Prepaid Funds' },
  payssion: { id: 18, name: 'Payssion' },
}
const noPayment = { id: 0, name: '' }

const shownDate = (day: string) =>
  new Date(day).toLocaleDateString('en-US', { year: 'numeric', month: 'short', day: 'numeric', timeZone: 'UTC' })

const money = ({ amount, currency }: Invoice) => amount.toLocaleString('en-US', { style: 'currency', currency })

function historyRow(invoice: Invoice) {
  const { id, date, module, service, description, paid, paidOn, paymentType } = invoice
  const payment = paymentTypes[paymentType ?? ''] ?? { ...noPayment, name: paymentType ?? '' }
  return {
    id,
    date: shownDate(date),
    date_raw: date,
    module,
    service_id: service,
    service: module === 'default' ? 'Account' : `${module} ${service}`,
    description,
    amount: money(invoice),
    paid: paid ? 'Yes' : 'No',
    payment_type_id: payment.id,
    payment_type: payment.name,
    payment_description: paid ? `Payment by ${payment.name}` : '',
    paid_on: paidOn === null ? '' : shownDate(paidOn),
  }
}

function invoiceMarkup(invoice: Invoice): string {
  const { id, date, description, paid } = invoice
  return `
    <h3>Vantorellix</h3>
    <p>Invoice ${id}<br>${shownDate(date)}</p>
    <table class="table">
      <thead><tr><th>Description</th><th class="text-end">Amount</th></tr></thead>
      <tbody><tr><td>${description}</td><td align="right">${money(invoice)}</td></tr></tbody>
      <tfoot><tr><th>Total</th><th class="text-end">${money(invoice)}</th></tr></tfoot>
    </table>
    <p><b>${paid ? 'Paid' : 'Unpaid'}</b></p>`
}

export function invoices({ api, site, sample }: Portal): void {
  api.get('/billing/invoices', (context) => {
    const years = sample.invoices.map(({ date }) => date.slice(0, 4))
    return context.json({
      custid: sample.account.account_id,
      years_arr: Object.fromEntries(years.map((year) => [year, year])),
      months_arr: Array.from({ length: 12 }, (_, month) => new Date(2000, month).toLocaleString('en-US', { month: 'long' })),
      sortcol: 0,
      sortdir: 1,
      textextraction: '"complex"',
      table_header: [],
      size: 100,
      sizes: '10,25,50,75,100,200,500,750,1000',
      table_rows: [],
      rows: sample.invoices.map(historyRow),
    })
  })
  api.get('/billing/invoices/:id{[0-9]+}', (context) => {
    const invoice = sample.invoices.find(({ id }) => String(id) === context.req.param('id'))
    return invoice ? context.json(invoiceMarkup(invoice)) : context.json({ message: 'There is no such invoice in your account.' }, 404)
  })
  site.get('/pdf.php', (context) => {
    const wanted = sample.invoices.filter(({ id }) => context.req.query('choice') === 'view_invoices' || String(id) === context.req.query('id'))
    return context.html(`<!doctype html><title>Invoices</title>${wanted.map(invoiceMarkup).join('<hr>')}`)
  })
}
