import { settings } from '@/settings'

/** How the portal bills and names one type of service. */
export interface ModuleSettings {
  SERVICE_ID_OFFSET: number
  USE_REPEAT_INVOICE: boolean
  USE_PACKAGES: boolean
  BILLING_DAYS_OFFSET: number
  IMGNAME: string
  REPEAT_BILLING_METHOD: number
  DELETE_PENDING_DAYS: number
  SUSPEND_DAYS: number
  SUSPEND_WARNING_DAYS: number
  TITLE: string
  MENUNAME: string
  EMAIL_FROM: string
  TBLNAME: string
  TABLE: string
  TITLE_FIELD: string
  TITLE_FIELD2?: string
  TITLE_FIELD3?: string
  PREFIX: string
}

export type ModuleTable = Record<string, ModuleSettings>

const usual = {
  USE_REPEAT_INVOICE: true,
  USE_PACKAGES: true,
  BILLING_DAYS_OFFSET: 0,
  REPEAT_BILLING_METHOD: 2,
  DELETE_PENDING_DAYS: 45,
  SUSPEND_DAYS: 14,
  SUSPEND_WARNING_DAYS: 7,
  EMAIL_FROM: settings.supportEmail,
}

export const moduleTable = (): ModuleTable => ({
  domains: {
    ...usual, SERVICE_ID_OFFSET: 10000, BILLING_DAYS_OFFSET: 45, IMGNAME: 'domain.png',
    TITLE: 'Domain Registrations', MENUNAME: 'Domains', TBLNAME: 'Domains', TABLE: 'domains', PREFIX: 'domain',
    TITLE_FIELD: 'domain_hostname',
  },
  vps: {
    ...usual, SERVICE_ID_OFFSET: 0, IMGNAME: 'root-server.png',
    TITLE: 'VPS', MENUNAME: 'VPS', TBLNAME: 'VPS', TABLE: 'vps', PREFIX: 'vps',
    TITLE_FIELD: 'vps_hostname', TITLE_FIELD2: 'vps_ip', TITLE_FIELD3: 'vps_vzid',
  },
  backups: {
    ...usual, SERVICE_ID_OFFSET: 2000, IMGNAME: 'network-drive.png',
    TITLE: 'Backup Services', MENUNAME: 'Storage', TBLNAME: 'Storage', TABLE: 'backups', PREFIX: 'backup',
    TITLE_FIELD: 'backup_username', TITLE_FIELD2: 'backup_ip',
  },
  mail: {
    ...usual, SERVICE_ID_OFFSET: 11000, IMGNAME: 'e-mail.png',
    TITLE: 'Mail Services', MENUNAME: 'Mail', TBLNAME: 'Mail', TABLE: 'mail', PREFIX: 'mail',
    TITLE_FIELD: 'mail_username', TITLE_FIELD2: 'mail_ip',
  },
  licenses: {
    ...usual, SERVICE_ID_OFFSET: 5000, REPEAT_BILLING_METHOD: 1, SUSPEND_DAYS: 9, IMGNAME: 'certificate.png',
    TITLE: 'Licensing', MENUNAME: 'Licensing', TBLNAME: 'Licenses', TABLE: 'licenses', PREFIX: 'license',
    TITLE_FIELD: 'license_ip', TITLE_FIELD2: 'license_key', TITLE_FIELD3: 'license_hostname',
    EMAIL_FROM: settings.licenseEmail,
  },
  ssl: {
    ...usual, SERVICE_ID_OFFSET: 3000, USE_REPEAT_INVOICE: false, IMGNAME: 'security-ssl.png',
    TITLE: 'SSL Certificates', MENUNAME: 'SSL', TBLNAME: 'SSL', TABLE: 'ssl_certs', PREFIX: 'ssl',
    TITLE_FIELD: 'ssl_order_id', EMAIL_FROM: settings.sslEmail,
  },
  floating_ips: {
    ...usual, SERVICE_ID_OFFSET: 12000, IMGNAME: 'e-mail.png',
    TITLE: 'Floating IPs', MENUNAME: 'Floating IPs', TBLNAME: 'Floating IPs', TABLE: 'floating_ips', PREFIX: 'floating_ip',
    TITLE_FIELD: 'floating_ip_ip', TITLE_FIELD2: 'floating_ip_target_ip',
  },
  webhosting: {
    ...usual, SERVICE_ID_OFFSET: 1000, IMGNAME: 'website.png',
    TITLE: 'Web Hosting', MENUNAME: 'Web Hosting', TBLNAME: 'Websites', TABLE: 'websites', PREFIX: 'website',
    TITLE_FIELD: 'website_hostname', TITLE_FIELD2: 'website_username', TITLE_FIELD3: 'website_ip',
    EMAIL_FROM: settings.invoiceEmail,
  },
  quickservers: {
    ...usual, SERVICE_ID_OFFSET: 0, USE_PACKAGES: false, DELETE_PENDING_DAYS: 30, IMGNAME: 'server.png',
    TITLE: 'Rapid Deploy Servers', MENUNAME: 'Rapid Deploy Servers', TBLNAME: 'Rapid Deploy Servers',
    TABLE: 'quickservers', PREFIX: 'qs', TITLE_FIELD: 'qs_hostname', TITLE_FIELD2: 'qs_ip', TITLE_FIELD3: 'qs_vzid',
  },
  servers: {
    ...usual, SERVICE_ID_OFFSET: 4000, USE_PACKAGES: false, IMGNAME: 'stack.png',
    TITLE: 'Dedicated Servers', MENUNAME: 'Servers', TBLNAME: 'Servers', TABLE: 'servers', PREFIX: 'server',
    TITLE_FIELD: 'server_hostname',
  },
})
