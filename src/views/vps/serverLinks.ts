import { type ActionQueue, queuedAction } from '@/components/services/queuedAction'
import type { ServiceLink } from '@/components/services/useServicePage'

interface ServerRecord {
  pkg: string
  serviceInfo: object
  serviceMaster: object
}

/** What every kind of virtual server can do: the power and the CD drive, and the screens that both service pages share. */
export function serverLinks<Data extends ServerRecord>(
  store: ActionQueue,
  nameOf: (record: Data) => { hostname: string; ip: string },
): Record<string, ServiceLink<Data>> {
  const curHostname = (record: Data) => ({ curHostname: nameOf(record).hostname })
  return {
    start: queuedAction(store),
    restart: queuedAction(store),
    stop: queuedAction(store),
    eject_cd: queuedAction(store),

    backup: { screen: () => import('./actions/Backup.vue'), props: curHostname },
    backups: { screen: () => import('./actions/Backups.vue') },
    restore: { screen: () => import('./actions/Restore.vue'), props: curHostname },
    reinstall_os: { screen: () => import('./actions/ReinstallOs.vue'), props: ({ serviceInfo }) => ({ serviceInfo }) },
    insert_cd: { screen: () => import('./actions/InsertCd.vue') },
    traffic_usage: { screen: () => import('./actions/TrafficUsage.vue') },
    change_timezone: { screen: () => import('./actions/ChangeTimezone.vue') },
    reverse_dns: { screen: () => import('./actions/ReverseDns.vue') },
    reset_password: { screen: () => import('./actions/ResetPassword.vue'), props: curHostname },
    setup_vnc: {
      screen: () => import('./actions/SetupVnc.vue'),
      props: ({ serviceInfo, serviceMaster }) => ({ serviceInfo, serviceMaster }),
    },
    view_desktop: { screen: () => import('./actions/Vnc.vue') },

    invoices: { screen: () => import('@/components/services/Invoices.vue') },
    cancel: {
      screen: () => import('@/components/services/Cancel.vue'),
      props: (record) => ({ package: record.pkg, titleField: nameOf(record).hostname, titleField2: nameOf(record).ip }),
    },
  }
}
