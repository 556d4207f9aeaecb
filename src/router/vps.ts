import { serviceRoutes } from './serviceRoutes'

export const vpsRoutes = serviceRoutes({
  path: '/vps',
  namespaces: ['vps'],
  list: () => import('@/views/vps/VpsList.vue'),
  order: () => import('@/views/vps/OrderVps.vue'),
  view: () => import('@/views/vps/ViewVps.vue'),
  links: [
    'backup', 'backups', 'block_smtp', 'buy_ip', 'buy_hd_space', 'cancel', 'change_hostname', 'change_root_password',
    'change_timezone', 'change_webuzo_password', 'disable_quota', 'disable_cd', 'eject_cd', 'enable_quota', 'insert_cd',
    'invoices', 'reinstall_os', 'reset_password', 'restart', 'restore', 'reverse_dns', 'setup_vnc', 'slices', 'start', 'stop',
    'traffic_usage', 'view_desktop',
  ],
})
