import type { RouteRecordRaw } from 'vue-router'

export const billingRoutes: RouteRecordRaw = {
  path: '/',
  meta: { i18n: ['billing'] },
  children: [
    { path: 'cart/:invoices?', component: () => import('@/views/billing/Cart.vue') },
  ],
}
