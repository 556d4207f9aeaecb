import { serviceRoutes } from './serviceRoutes'

const view = () => import('@/views/mail/ViewMail.vue')

export const mailRoutes = serviceRoutes({
  path: '/mail',
  namespaces: ['mail'],
  list: () => import('@/views/mail/MailList.vue'),
  order: () => import('@/views/mail/OrderMail.vue'),
  view,
  links: [
    'welcome_email', 'cancel', 'invoices', 'alerts', 'delist', 'deny_rules', 'blocks', 'send', 'advsend', 'rules', 'stats', 'log',
    'email_deliverability',
  ],
  more: [{ path: ':id(\\d+)/:link(deny_rules|rules)/:ruleId(\\d+)', component: view }],
})
