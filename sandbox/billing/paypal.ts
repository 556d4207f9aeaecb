import type { Portal } from '../portal'

interface Order {
  amount: string
  currency: string
  custom: string
  /** What the buyer has answered in PayPal's window. */
  answer?: 'approve' | 'refuse' | 'decline'
}

/** Runs in the page in place of PayPal's script. Its window asks how the payment shall end. */
function samplePayPal(): void {
  interface Options {
    createOrder: () => Promise<string>
    onApprove: (approval: { orderID: string }, actions: { restart: () => unknown }) => Promise<unknown>
    onError: (failure: unknown) => void
  }

  const endings = {
    approve: 'Pay now',
    refuse: 'Pay with a card that is refused',
    decline: 'Pay, and the payment is declined',
  }

  function ask(orderID: string, options: Options): void {
    const dialog = document.createElement('dialog')
    dialog.setAttribute('aria-label', 'PayPal')
    dialog.style.cssText = 'padding: 1.5rem; border: 0; border-radius: 1rem; color: #111; background: #fff; font: 1rem sans-serif'
    const heading = document.createElement('p')
    heading.textContent = `PayPal (sample): order ${orderID}`
    dialog.append(heading)
    for (const [answer, label] of [...Object.entries(endings), ['', 'Cancel and return']]) {
      const button = document.createElement('button')
      button.textContent = label ?? ''
      button.style.cssText = 'display: block; width: 100%; margin-top: .5rem; padding: .6rem'
      button.onclick = async () => {
        dialog.remove()
        if (!answer) return
        await fetch(`${origin}/sdk/answer?order=${orderID}&answer=${answer}`, { method: 'POST' })
        await options.onApprove({ orderID }, { restart: () => ask(orderID, options) })
      }
      dialog.append(button)
    }
    document.body.append(dialog)
    dialog.showModal()
  }

  const origin = new URL(document.currentScript instanceof HTMLScriptElement ? document.currentScript.src : location.href).origin
  const Buttons = (options: Options) => {
    const button = document.createElement('button')
    button.type = 'button'
    button.textContent = 'Pay with PayPal'
    button.style.cssText = 'width: 100%; height: 50px; border: 0; border-radius: 4px; background: #ffc439; color: #003087; font: bold 1.1rem sans-serif'
    button.onclick = async () => {
      button.disabled = true
      await options.createOrder().then((id) => ask(id, options)).catch(options.onError)
      button.disabled = false
    }
    return {
      async render(container: HTMLElement) {
        container.append(button)
      },
      close() {
        button.remove()
      },
    }
  }
  Object.assign(window, { paypal: { Buttons } })
}

export function paypal({ site }: Portal, pay: (labels: string[]) => void): void {
  const orders = new Map<string, Order>()

  site.get('/sdk/js', (context) => context.body(`(${samplePayPal.toString()})()`, 200, { 'Content-Type': 'text/javascript' }))
  site.post('/sdk/answer', (context) => {
    const order = orders.get(context.req.query('order') ?? '')
    if (order) order.answer = context.req.query('answer') as Order['answer']
    return context.body(null, 204)
  })

  site.post('/payments/paypal_sdk.php', async (context) => {
    if (context.req.query('call') === 'create') {
      const order = await context.req.json<Order>()
      const id = `SAMPLE${orders.size + 1}`
      orders.set(id, order)
      return context.json({ id, status: 'CREATED' })
    }
    const order = orders.get(context.req.query('order') ?? '')
    if (!order) return context.json({ details: [{ issue: 'NOT_FOUND', description: 'There is no such order.' }], debug_id: 'sample' })
    if (order.answer === 'refuse') {
      return context.json({ details: [{ issue: 'INSTRUMENT_DECLINED', description: 'The card was refused.' }], debug_id: 'sample' })
    }
    const status = order.answer === 'decline' ? 'DECLINED' : 'COMPLETED'
    if (status === 'COMPLETED') pay(order.custom.split(','))
    return context.json({ purchase_units: [{ payments: { captures: [{ id: 'T-SAMPLE', status, custom_id: order.custom }] } }] })
  })
}
