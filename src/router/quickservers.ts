import { serviceRoutes } from './serviceRoutes'

export const quickserverRoutes = serviceRoutes({
  path: '/qs',
  // The screens of actions are those of the other virtual servers.
  namespaces: ['quickservers', 'vps'],
  list: () => import('@/views/quickservers/QsList.vue'),
  order: () => import('@/views/quickservers/OrderQs.vue'),
  view: () => import('@/views/quickservers/ViewQs.vue'),
  links: [
    'backup', 'backups', 'restore', 'start', 'stop', 'restart', 'invoices', 'cancel', 'reinstall_os', 'reverse_dns',
    'traffic_usage', 'setup_vnc', 'slices', 'buy_ip', 'reset_password', 'view_desktop', 'change_timezone', 'insert_cd', 'eject_cd',
  ],
})
