import { serviceRoutes } from './serviceRoutes'

/** One screen for both addresses, so it stays open between them with all that is typed. */
const order = () => import('@/views/licenses/OrderLicense.vue')

export const licenseRoutes = serviceRoutes({
  path: '/licenses',
  namespaces: ['licenses'],
  list: () => import('@/views/licenses/LicensesList.vue'),
  order,
  view: () => import('@/views/licenses/ViewLicense.vue'),
  links: ['welcome_email', 'cancel', 'invoices', 'change_ip', 'change_os'],
  more: [{ path: 'order/:catTag(directadmin|softaculous|parallels|cpanel|litespeed|cloudlinux)', component: order, props: true }],
})
