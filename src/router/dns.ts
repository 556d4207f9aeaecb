import type { RouteRecordRaw } from 'vue-router'

export const dnsRoutes: RouteRecordRaw = {
  path: '/dns',
  meta: { i18n: ['dns'] },
  children: [
    { path: '', component: () => import('@/views/dns/DnsManager.vue') },
    { path: ':id(\\d+)', component: () => import('@/views/dns/DnsEditor.vue') },
  ],
}
