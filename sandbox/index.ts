import { Hono } from 'hono'
import { account } from './account'
import { backupOrder } from './backupOrder'
import { backups } from './backups'
import { cards } from './cards'
import { cart } from './cart'
import { coupons } from './coupons'
import { gateways } from './gateways'
import { home } from './home'
import { invoices } from './invoices'
import { login } from './login'
import { prepays } from './prepays'
import { quickservers } from './quickservers'
import { createSample, type Sample } from './sample'
import { search } from './search'
import { serverActions } from './serverActions'
import { vps } from './vps'
import { vpsOrder } from './vpsOrder'

export { signIn } from './sample'

export interface Portal {
  /** Answers under /apiv2, for customers with a session only. */
  api: Hono
  /** The portal's other pages. */
  site: Hono
  sample: Sample
}

/** Each area adds what it answers. */
const areas: ((portal: Portal) => void)[] = [
  login,
  account,
  search,
  coupons,
  backups,
  backupOrder,
  home,
  vpsOrder,
  vps,
  quickservers,
  serverActions,
  cart,
  cards,
  invoices,
  prepays,
  gateways,
]

/** Marks what nothing answers, apart from an area's own "not found". */
export const unanswered = 'X-Unanswered'

/** What a visitor may ask the API without a session. */
const openResources = ['/apiv2/login', '/apiv2/signup', '/apiv2/captcha', '/apiv2/oauth', '/apiv2/register', '/apiv2/logout']

/** The provider's portal as the client sees it, over an account held in memory. */
export function createPortal(): Portal {
  const portal: Portal = { api: new Hono(), site: new Hono(), sample: createSample() }
  portal.api.use(async (context, next) => {
    const session = context.req.header('sessionid') ?? ''
    if (!openResources.includes(context.req.path) && !portal.sample.sessions.has(session)) {
      return context.json({ message: 'Your session has expired. Please log in again.' }, 401)
    }
    await next()
  })
  for (const area of areas) area(portal)
  portal.site.route('/apiv2', portal.api)
  portal.site.notFound((context) => context.text('The sample portal has no such page.', 404, { [unanswered]: 'true' }))
  return portal
}
