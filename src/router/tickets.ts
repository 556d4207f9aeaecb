import type { RouteRecordRaw } from 'vue-router'

export const ticketRoutes: RouteRecordRaw = {
  path: '/tickets',
  meta: { i18n: ['tickets'] },
  children: [
    { path: '', component: () => import('@/views/tickets/TicketsList.vue') },
    { path: 'new', component: () => import('@/views/tickets/NewTicket.vue') },
    { path: ':id', component: () => import('@/views/tickets/ViewTicket.vue'), props: ({ params }) => ({ ticketMaskId: params.id }) },
  ],
}
