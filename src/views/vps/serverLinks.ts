import { opens, type ServiceLink } from '@/components/services/useServicePage'

interface ServerRecord {
  pkg: string
  serviceInfo: Record<string, unknown>
  serviceMaster: Record<string, unknown>
}

/** What every kind of virtual server can do: the power and the CD drive, and the screens that both service pages share. */
export function serverLinks<Data extends ServerRecord>(
  queued: ServiceLink<Data>,
  nameOf: (record: Data) => { hostname: string; ip: string },
): Record<string, ServiceLink<Data>> {
  const curHostname = (record: Data) => ({ curHostname: nameOf(record).hostname })
  return {
    start: queued,
    restart: queued,
    stop: queued,
    eject_cd: queued,

    backup: opens(() => import('./actions/Backup.vue'), curHostname),
    backups: opens(() => import('./actions/Backups.vue')),
    restore: opens(() => import('./actions/Restore.vue'), curHostname),
    reinstall_os: opens(() => import('./actions/ReinstallOs.vue'), ({ serviceInfo }) => ({ serviceInfo })),
    insert_cd: opens(() => import('./actions/InsertCd.vue')),
    traffic_usage: opens(() => import('./actions/TrafficUsage.vue')),
    change_timezone: opens(() => import('./actions/ChangeTimezone.vue')),
    reverse_dns: opens(() => import('./actions/ReverseDns.vue')),
    reset_password: opens(() => import('./actions/ResetPassword.vue'), curHostname),
    setup_vnc: opens(() => import('./actions/SetupVnc.vue'), ({ serviceInfo, serviceMaster }) => ({ serviceInfo, serviceMaster })),
    view_desktop: opens(() => import('./actions/Vnc.vue')),

    invoices: opens(() => import('@/components/services/Invoices.vue')),
    cancel: opens(
      () => import('@/components/services/Cancel.vue'),
      (record) => ({ package: record.pkg, titleField: nameOf(record).hostname, titleField2: nameOf(record).ip }),
    ),
  }
}
