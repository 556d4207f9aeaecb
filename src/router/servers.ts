import { serviceRoutes } from './serviceRoutes'

export const serverRoutes = serviceRoutes({
  path: '/servers',
  namespaces: ['servers'],
  list: () => import('@/views/servers/ServersList.vue'),
  order: () => import('@/views/servers/OrderServer.vue'),
  view: () => import('@/views/servers/ViewServer.vue'),
  links: ['welcome_email', 'cancel', 'invoices', 'bandwidth_graph', 'ipmi_live', 'reverse_dns'],
  more: [{ path: 'order_dedicated', component: () => import('@/views/servers/OrderDedicated.vue') }],
})
