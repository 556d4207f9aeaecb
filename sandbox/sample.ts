import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { type AccountRecord, cardShape, emptyAccount, type StoredCard } from '@/stores/accountRecord'

/** A row as the API sends it: numbers arrive as numbers or as text, and empty values as '' or null. */
export type Row = Record<string, string | number | null>

const prefixOf = {
  vps: 'vps', quickservers: 'qs', webhosting: 'website', domains: 'domain', backups: 'backup', mail: 'mail', licenses: 'license',
  ssl: 'ssl', floating_ips: 'floating_ip', servers: 'server', scrub_ips: 'scrub_ip',
}
/** What the fields of a service begin with, by module key. */
export const prefixes: Record<string, string> = prefixOf
export type ServiceModule = keyof typeof prefixOf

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
export const storedCard = (cc: string, fields: Partial<StoredCard>): StoredCard => fieldsOf(cardShape, {
  ...cardTexts,
  ...fields,
  cc: `************${cc.slice(-4)}`,
  verified_cc: fields.verified ? 'yes' : 'no',
})

/** An amount as the portal writes it. */
export const inThousands = (amount: number) => amount.toLocaleString('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 })

export const isoDay = (date: Date) => date.toISOString().slice(0, 10)

export const ticketStatuses = { 4: 'In Progress', 5: 'On Hold', 6: 'Closed', 7: 'Open' }

/**
 * The account that the sample portal keeps in memory: what is changed in it stays until the portal is started anew.
 * Each area puts its own rows in.
 */
export function createSample(): Sample {
  const invoices: Invoice[] = []
  return {
    account: {
      ...emptyAccount(),
      account_id: 7,
      account_lid: signIn.login,
      name: 'Sample Customer',
      company: 'Sample Company',
      timezone: 'America/New_York',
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
    services: {},
    invoices,
    tickets: [],
    funds: 20,
    bill: (invoice) => {
      const id = Math.max(...invoices.map((other) => other.id)) + 1
      invoices.unshift({ ...invoice, id, date: isoDay(new Date()), currency: 'USD', paid: false, paidOn: null, paymentType: null })
      return id
    },
  }
}
