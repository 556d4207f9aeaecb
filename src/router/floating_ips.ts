import { serviceRoutes } from './serviceRoutes'

export const floatingIpRoutes = serviceRoutes({
  path: '/floating_ips',
  namespaces: ['floating_ips'],
  list: () => import('@/views/floating_ips/FloatingIpsList.vue'),
  order: () => import('@/views/floating_ips/OrderFloatingIp.vue'),
  view: () => import('@/views/floating_ips/ViewFloatingIp.vue'),
  links: ['welcome_email', 'cancel', 'invoices', 'change_ip'],
})
