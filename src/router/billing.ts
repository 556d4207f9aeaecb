import type { RouteRecordRaw } from 'vue-router'

/** The ways to pay that lead to a gateway. The cart shows no other. */
export const gateways = ['cc', 'paypal', 'prepay', 'payza', 'payssion', 'payu', 'ccavenue', 'cashfree', 'coinbase', 'btcpay']

export const billingRoutes: RouteRecordRaw = {
  path: '/',
  meta: { i18n: ['billing'] },
  children: [
    { path: 'cart/:invoices?', component: () => import('@/views/billing/Cart.vue') },
    // "Prepay" would pass for a gateway, and nobody would be asked before it pays.
    { path: `pay/:method(${gateways.join('|')})/:invoices/:done(done)?`, sensitive: true, component: () => import('@/views/billing/Pay.vue'), meta: { acts: true } },
    { path: 'payment_success', component: () => import('@/views/billing/PaymentSuccess.vue') },
    { path: 'order_needs_payment/:invoices', component: () => import('@/views/billing/OrderNeedsPayment.vue') },
    { path: 'invoices/:id(\\d+)?', component: () => import('@/views/billing/InvoicesList.vue') },
    { path: 'payment_types', component: () => import('@/views/billing/PaymentTypes.vue') },
    { path: 'prepays', component: () => import('@/views/billing/PrePays.vue') },
  ],
}
