import type { RouteRecordRaw } from 'vue-router'

export const affiliateRoutes: RouteRecordRaw = {
  path: '/affiliate',
  meta: { i18n: ['affiliate'] },
  children: [
    { path: '', component: () => import('@/views/affiliate/Affiliate.vue') },
    { path: 'faq', component: () => import('@/views/affiliate/Faq.vue') },
    { path: 'landing_pg', component: () => import('@/views/affiliate/DockSetup.vue') },
    { path: 'payment_setup', component: () => import('@/views/affiliate/PaymentSetup.vue') },
    { path: 'rich_report', component: () => import('@/views/affiliate/RichReport.vue') },
    { path: 'sales_graph', component: () => import('@/views/affiliate/SalesGraph.vue') },
    { path: 'sales_report', component: () => import('@/views/affiliate/Signups.vue') },
    { path: 'status_legend', component: () => import('@/views/affiliate/Status.vue') },
    { path: 'tos', component: () => import('@/views/affiliate/Tos.vue') },
    { path: 'traffic_graph', component: () => import('@/views/affiliate/TrafficGraph.vue') },
    { path: 'web_traffic', component: () => import('@/views/affiliate/WebTraffic.vue') },
    { path: 'banners', component: () => import('@/views/affiliate/ViewBanners.vue') },
    { path: 'banners/:id', component: () => import('@/views/affiliate/ViewBanner.vue'), props: true },
  ],
}
