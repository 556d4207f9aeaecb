import { serviceRoutes } from './serviceRoutes'

export const scrubIpRoutes = serviceRoutes({
  path: '/scrub_ips',
  namespaces: ['scrub_ips'],
  list: () => import('@/views/scrub_ips/ScrubIpList.vue'),
  view: () => import('@/views/scrub_ips/ViewScrubIp.vue'),
  links: [],
})
