import type { RouteRecordRaw } from 'vue-router'
import { accountRoutes, userRoutes } from './account'
import { affiliateRoutes } from './affiliate'
import { backupRoutes } from './backups'
import { billingRoutes } from './billing'
import { dnsRoutes } from './dns'
import { domainRoutes } from './domains'
import { floatingIpRoutes } from './floating_ips'
import { legacyRoutes } from './legacy'
import { licenseRoutes } from './licenses'
import { mailRoutes } from './mail'
import { publicRoutes } from './public'
import { quickserverRoutes } from './quickservers'
import { scrubIpRoutes } from './scrub_ips'
import { serverRoutes } from './servers'
import { sslRoutes } from './ssl'
import { ticketRoutes } from './tickets'
import { vpsRoutes } from './vps'
import { webhostingRoutes } from './webhosting'

declare module 'vue-router' {
  interface RouteMeta {
    /** The message namespaces of the screens below this record. */
    i18n?: string[]
    /** Opening it does more than show a screen. */
    acts?: boolean
  }
}

/** Every screen's address. An area keeps its own records in a file of its own and adds them here. */
export const routes: RouteRecordRaw[] = [
  { path: '/', component: () => import('@/views/ClientHome.vue'), meta: { i18n: ['dashboard'] } },
  ...publicRoutes,
  accountRoutes,
  affiliateRoutes,
  backupRoutes,
  billingRoutes,
  dnsRoutes,
  domainRoutes,
  floatingIpRoutes,
  licenseRoutes,
  mailRoutes,
  quickserverRoutes,
  scrubIpRoutes,
  serverRoutes,
  sslRoutes,
  ticketRoutes,
  userRoutes,
  vpsRoutes,
  webhostingRoutes,
  ...legacyRoutes,
  { path: '/:path(.*)*', redirect: '/' },
]
