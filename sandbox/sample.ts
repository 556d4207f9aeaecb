import { type AccountRecord, emptyAccount, type StoredCard } from '@/stores/accountRecord'

/** A row as the API sends it: numbers arrive as numbers or as text, and empty values as '' or null. */
export type Row = Record<string, string | number | null>

/** What the fields of a service begin with, by module key. */
export const prefixes: Record<string, string> = {
  vps: 'vps', quickservers: 'qs', webhosting: 'website', domains: 'domain', backups: 'backup', mail: 'mail', licenses: 'license',
  ssl: 'ssl', floating_ips: 'floating_ip', servers: 'server', scrub_ips: 'scrub_ip',
}

export interface Invoice {
  id: number
  date: string
  module: string
  service: number
  description: string
  amount: number
  currency: string
  paid: boolean
  paidOn: string | null
  paymentType: string | null
  /** It buys prepaid funds. */
  prepay?: boolean
}

export interface Ticket {
  ticketid: number
  /** What the customer knows the ticket by. */
  ticketmaskid: string
  subject: string
  ticketstatusid: number
  ticketstatustitle: string
  lastreplier: string
  /** Seconds since 1970. */
  lastactivity: number
  hasattachments: number
}

export interface Sample {
  account: AccountRecord
  password: string
  sessions: Set<string>
  /** Rows by module key. */
  services: Record<string, Row[]>
  invoices: Invoice[]
  /** The newest first. */
  tickets: Ticket[]
  /** Puts an order or a renewal on the account's bill and gives the invoice's id. */
  bill: (invoice: Pick<Invoice, 'module' | 'service' | 'description' | 'amount' | 'prepay'>) => number
  /** What is left of the prepaid funds. */
  funds: number
}

export const signIn = { login: 'sample@vantorellix.example', password: 'Sample-1' }

/** A session that is open from the start, for whoever doesn't want to sign in first. */
export const openSession = 'sample-session'

const cardTexts = {
  verified_text: 'This card can be used once it is verified.',
  unverified_text: 'Verify this card to use it.',
  edit_text: 'Update the expiration date',
  delete_text: 'Remove this card',
}

/** A card as the portal stores it: nobody sees its whole number again. */
export const storedCard = (cc: string, fields: Omit<StoredCard, 'cc'>): StoredCard => ({
  ...cardTexts,
  ...fields,
  cc: `************${cc.slice(-4)}`,
  verified_cc: fields.verified ? 'yes' : 'no',
})

const hostnames = [
  'web1.example.com', 'web2.example.com', 'db-primary.example.com', 'db-replica.example.com', 'mail.example.org',
  'прокси.example', 'サーバー.example', 'münchen.example.de', 'خادم.example', 'build-and-integration-runner-number-eleven.eu-central.example.com',
]
const statuses = ['active', 'active', 'active', 'active', 'pending', 'active', 'expired', 'active', 'canceled', 'pending-setup']

const pick = <T>(list: readonly T[], index: number): T => {
  const value = list[index % list.length]
  if (value === undefined) throw new Error('an empty list has nothing to pick')
  return value
}

export const isoDay = (date: Date) => date.toISOString().slice(0, 10)
const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000)

function services(count: number, row: (index: number, common: { hostname: string; ip: string; status: string }) => Row): Row[] {
  return Array.from({ length: count }, (_, index) =>
    row(index, { hostname: pick(hostnames, index), ip: `192.0.2.${index + 10}`, status: pick(statuses, index) }),
  )
}

function sampleServices(): Record<string, Row[]> {
  return {
    vps: services(28, (index, { hostname, ip, status }) => ({
      vps_id: index + 12,
      vps_hostname: index === 6 ? '' : hostname,
      vps_ip: status === 'pending' ? '' : ip,
      vps_vzid: `vps${index + 12}`,
      vps_status: status,
      vps_vnc: '203.0.113.7',
      vps_comment: index === 3 ? 'Replica for the shop' : '',
      repeat_invoices_cost: 6 * (1 + (index % 4)),
      services_name: pick(['KVM Linux VPS Slice', 'KVM Windows VPS Slice', 'KVM Storage VPS Slice'], index),
    })),
    quickservers: services(6, (index, { hostname, ip, status }) => ({
      qs_id: index + 40,
      qs_hostname: hostname,
      qs_ip: ip,
      qs_vzid: `qs${index + 40}`,
      qs_status: status,
      qs_comment: null,
      repeat_invoices_cost: '49.00',
      services_name: 'Rapid Deploy Server',
    })),
    webhosting: services(7, (index, { hostname, ip, status }) => ({
      website_id: index + 300,
      website_hostname: hostname,
      website_username: `site${index}`,
      website_ip: ip,
      website_status: status,
      website_comment: '',
      repeat_invoices_cost: 9.95,
      services_name: 'Standard Web Hosting',
    })),
    domains: services(12, (index, { hostname, status }) => ({
      domain_id: index + 500,
      domain_hostname: hostname,
      domain_status: status,
      domain_expire_date: isoDay(daysAgo(index * 37 - 200)),
      repeat_invoices_cost: 15,
      services_name: 'Domain Name Registration',
    })),
    backups: services(5, (index, { ip, status }) => ({
      backup_id: index + 5,
      backup_name: pick(['storage1', 'storage2'], index),
      backup_cost: 5,
      backup_username: `st${index + 5}`,
      backup_ip: ip,
      backup_status: status,
      backup_comment: index === 1 ? 'Nightly dumps' : '',
      repeat_invoices_cost: 5,
      services_name: pick(['Storage 500 GB', 'Storage 1 TB'], index),
    })),
    mail: services(3, (index, { ip, status }) => ({
      mail_id: index + 30, mail_username: `mb${index + 30}`, mail_ip: ip, mail_status: status,
      repeat_invoices_cost: 1, services_name: 'Mail Relay',
    })),
    licenses: services(4, (index, { hostname, ip, status }) => ({
      license_id: index + 20, license_ip: ip, license_hostname: hostname, license_key: '', license_status: status,
      repeat_invoices_cost: '12.00', services_name: 'Control Panel License',
    })),
    ssl: services(2, (index, { hostname, status }) => ({
      ssl_id: index + 60, ssl_hostname: hostname, ssl_order_id: `A${index + 9000}`, ssl_status: status,
      repeat_invoices_cost: 30, services_name: 'Domain Validated Certificate',
    })),
    floating_ips: services(2, (index, { ip, status }) => ({
      floating_ip_id: index + 70, floating_ip_ip: ip, floating_ip_target_ip: `198.51.100.${index + 2}`, floating_ip_status: status,
      repeat_invoices_cost: 3, services_name: 'Floating IP',
    })),
    servers: services(4, (index, { hostname, status }) => ({
      server_id: index + 80, server_hostname: hostname, server_status: status, server_custid: 7,
      repeat_invoices_cost: 129, services_name: 'Dedicated Server',
    })),
  }
}

const serverInvoice = (): Invoice => ({
  id: 90_001, date: isoDay(daysAgo(3)), module: 'servers', service: 80, description: 'Dedicated Server 80 monthly', amount: 129,
  currency: 'USD', paid: false, paidOn: null, paymentType: null,
})

function sampleInvoices(): Invoice[] {
  return Array.from({ length: 90 }, (_, index) => {
    const paid = index > 4 && index !== 17
    const date = isoDay(daysAgo(index * 15))
    const module = pick(['vps', 'webhosting', 'domains', 'quickservers', 'backups'], index)
    return {
      id: 90_000 - index * 7,
      date,
      module,
      service: pick([12, 300, 500, 40, 5], index),
      description: pick(['VPS 12 monthly', 'Website 300 monthly', 'Domain renewal — münchen.example.de', 'Rapid Deploy Server 40', 'Storage 5 monthly'], index),
      amount: pick([12, 9.95, 15, 49, 5], index),
      currency: 'USD',
      paid,
      paidOn: paid ? date : null,
      paymentType: paid ? pick(['paypal', 'cc', 'prepay'], index) : null,
    }
  })
}

export const ticketStatuses = { 4: 'In Progress', 5: 'On Hold', 6: 'Closed', 7: 'Open' }
const subjects = [
  'web1.example.com does not answer since this morning', 'Сервер не отвечает после перезагрузки', 'Please add a reverse DNS entry for 192.0.2.12',
  'サーバーの移行について', 'Rückfrage zur Rechnung Nr. 89986', 'لا أستطيع الدخول إلى لوحة التحكم',
  'Backup of db-primary.example.com finished with warnings, and the restore of last night’s copy stops at 40 % without a message',
]

function sampleTickets(): Ticket[] {
  return Array.from({ length: 15 }, (_, index) => {
    const ticketstatusid = pick([7, 5, 4, 6, 6, 6] as const, index)
    return {
      ticketid: 4200 - index,
      ticketmaskid: `VTX-${481 - index * 13}-${70_412 + index * 977}`,
      subject: pick(subjects, index),
      ticketstatusid,
      ticketstatustitle: ticketStatuses[ticketstatusid],
      lastreplier: pick(['Sample Customer', 'Support Team', 'Анна Петрова'], index),
      lastactivity: Math.floor(daysAgo(index * index * 2 + 0.1).getTime() / 1000),
      hasattachments: index % 4 === 2 ? 1 : 0,
    }
  })
}

/** The account that the sample portal keeps in memory: what is changed in it stays until the portal is started anew. */
export function createSample(): Sample {
  const invoices = [serverInvoice(), ...sampleInvoices()]
  return {
    account: {
      ...emptyAccount(),
      account_id: 7,
      account_lid: signIn.login,
      name: 'Sample Customer',
      address: '1 Harbour Street',
      city: 'Springfield',
      state: 'NJ',
      zip: '07081',
      phone: '+1 555 0100',
      country: 'US',
      status: 'active',
      pin: 4711,
      payment_method: 'cc',
      cc: '************1111',
      cc_exp: '04/2029',
      ccs: {
        0: storedCard('1111', { cc_exp: '04/2029', name: 'Sample Customer', verified: true }),
        1: storedCard('4242', { cc_exp: '11/2027', name: 'Sample Customer', verified: false }),
        2: storedCard('0005', { cc_exp: '01/2030', name: 'Sample Company', verified: true }),
      },
      affiliate_amount: '12.50',
    },
    password: signIn.password,
    sessions: new Set([openSession]),
    services: sampleServices(),
    invoices,
    tickets: sampleTickets(),
    funds: 20,
    bill: (invoice) => {
      const id = Math.max(...invoices.map((other) => other.id)) + 1
      invoices.unshift({ ...invoice, id, date: isoDay(new Date()), currency: 'USD', paid: false, paidOn: null, paymentType: null })
      return id
    },
  }
}
