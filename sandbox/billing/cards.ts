import type { StoredCard } from '@/stores/accountRecord'
import type { Portal } from '../portal'
import { storedCard } from '../sample'

/** What the portal charges to verify a card, whichever card it is. */
const charges = ['0.32', '0.57']

export function cards({ api, sample: { account } }: Portal): void {
  const list = () => Object.values(account.ccs)
  const store = (cards: StoredCard[]) => { account.ccs = Object.fromEntries(cards.entries()) }
  const isPrimary = ({ cc, cc_exp }: StoredCard) => cc === account.cc && cc_exp === account.cc_exp

  api.post('/billing/creditcards', async (context) => {
    const card = await context.req.json<StoredCard>()
    if (!/^4|^5/.test(card.cc)) return context.json({ message: 'This type of card isn\'t accepted.' }, 400)
    store([...list(), storedCard(card.cc, { ...card, verified: false })])
    return context.json({ message: 'The card was added.' })
  })

  api.use('/billing/creditcards/:index/*', async (context, next) => {
    if (!account.ccs[context.req.param('index')]) return context.json({ message: 'There is no such card.' }, 404)
    await next()
  })
  api.post('/billing/creditcards/:index', async (context) => {
    const card = account.ccs[context.req.param('index')]
    const { cc_exp } = await context.req.json<StoredCard>()
    if (card && isPrimary(card)) account.cc_exp = cc_exp
    if (card) card.cc_exp = cc_exp
    return context.json({ message: 'The card was updated.' })
  })
  api.delete('/billing/creditcards/:index', (context) => {
    store(list().filter((card) => card !== account.ccs[context.req.param('index')]))
    return context.json({ message: 'The card was removed.' })
  })
  api.post('/billing/creditcards/:index/verify', async (context) => {
    const card = account.ccs[context.req.param('index')]
    const { cc_ccv2, cc_amount1 = '', cc_amount2 = '' } = await context.req.json<Record<string, string>>()
    if (cc_ccv2) {
      if (card) card.verify_charged = true
      return context.body(null, 204)
    }
    if (![cc_amount1, cc_amount2].every((amount) => charges.includes(amount))) {
      return context.json({ message: `These aren't the amounts of the charges. (The sample portal's are ${charges.join(' and ')}.)` }, 400)
    }
    Object.assign(card ?? {}, { verified: true, verified_cc: 'yes' })
    return context.json({ message: 'The card is verified.' })
  })

  api.post('/billing/payment_method', async (context) => {
    const { payment_method = '', cc_auto } = await context.req.json<{ payment_method?: string; cc_auto?: number | boolean }>()
    const card = payment_method.startsWith('cc') ? account.ccs[payment_method.slice('cc'.length)] : undefined
    if (card) Object.assign(account, { payment_method: 'cc', cc: card.cc, cc_exp: card.cc_exp })
    if (payment_method === 'paypal') account.payment_method = payment_method
    if (cc_auto !== undefined) account.cc_auto = String(Number(cc_auto))
    return context.json({ message: 'The payment method was saved.' })
  })
}
