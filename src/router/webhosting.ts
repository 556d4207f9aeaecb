import { serviceRoutes } from './serviceRoutes'

export const webhostingRoutes = serviceRoutes({
  path: '/websites',
  namespaces: ['webhosting'],
  list: () => import('@/views/webhosting/WebsitesList.vue'),
  order: () => import('@/views/webhosting/OrderWebsite.vue'),
  view: () => import('@/views/webhosting/ViewWebsite.vue'),
  links: ['login', 'buy_ip', 'download_backups', 'migration', 'reverse_dns', 'welcome_email', 'cancel', 'invoices'],
})
