import { pick } from '../rows'

const people = ['anna', 'ben', 'carla', 'david', 'elena', 'farid', 'grace', 'hugo', 'ines', 'jonas', 'kim']
const desks = ['orders', 'billing', 'support', 'news', 'no-reply', 'accounts-receivable-and-payment-reminders']
const subjects = [
  'Your order has shipped', 'Invoice for December', 'Reset your password', 'Winter sale: <b>20% off</b> & free delivery',
  'Re: Question about my delivery', 'Payment reminder', 'Welcome to our shop',
]

export const recipient = (index: number) => `${pick(people, index)}@${pick(['example.org', 'example.net', 'post.example'], index)}`
export const sender = (index: number) => `${pick(desks, index)}@example.com`
export const subject = (index: number) => pick(subjects, index)
export const origin = (index: number) => `198.51.100.${20 + (index % 4)}`

/** A time as the portal writes it. */
export const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')

/** What each relay has of its own, made when it is first asked for. */
export function perService<Data>(create: () => Data): (id: string) => Data {
  const kept = new Map<string, Data>()
  return (id) => {
    const data = kept.get(id) ?? create()
    kept.set(id, data)
    return data
  }
}
