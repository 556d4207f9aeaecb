import { serviceRoutes } from './serviceRoutes'

export const backupRoutes = serviceRoutes({
  path: '/backups',
  namespaces: ['backups'],
  list: () => import('@/views/backups/BackupsList.vue'),
  order: () => import('@/views/backups/OrderBackup.vue'),
  view: () => import('@/views/backups/ViewBackup.vue'),
  links: ['login', 'welcome_email', 'cancel', 'invoices'],
})
