import { serviceRoutes } from './serviceRoutes'

const order = () => import('@/views/domains/OrderDomain.vue')

export const domainRoutes = serviceRoutes({
  path: '/domains',
  namespaces: ['domains'],
  list: () => import('@/views/domains/DomainsList.vue'),
  order,
  view: () => import('@/views/domains/ViewDomain.vue'),
  links: ['welcome_email', 'cancel', 'invoices', 'contact', 'nameservers', 'renew', 'whois', 'dnssec', 'transfer'],
  more: [
    { path: 'order/:domain', component: order, props: true },
    { path: 'order/:domain/:regType(register|transfer)', component: order, props: true },
  ],
})
