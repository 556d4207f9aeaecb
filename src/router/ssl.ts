import { serviceRoutes } from './serviceRoutes'

export const sslRoutes = serviceRoutes({
  path: '/ssl',
  namespaces: ['ssl'],
  list: () => import('@/views/ssl/SslList.vue'),
  order: () => import('@/views/ssl/OrderSsl.vue'),
  view: () => import('@/views/ssl/ViewSsl.vue'),
  links: ['welcome_email', 'cancel', 'invoices', 'change_approver_email', 'resend_approver_email'],
})
