import { anything, Field, fieldsOf, mapOf, numberOrText, optional, type Shaped } from '@/helpers/portal/fieldsOf'

/** A stored payment card as the portal shows it. Read through `isVerified` whether it can be used. */
export const cardShape = {
  /** The number, masked by the portal. */
  cc: '',
  /** MM/YYYY */
  cc_exp: '',
  name: '',
  address: '',
  city: '',
  state: '',
  zip: '',
  country: '',
  phone: '',
  /** Which of the two the portal sends depends on the resource. */
  verified_cc: optional(''),
  /** Without the field `verified_cc` decides alone; a null is a no. */
  verified: new Field<unknown>((value) => value, () => true),
  /** The two charges that verify the card have been made. */
  verify_charged: anything,
  verified_text: '',
  unverified_text: '',
  edit_text: '',
  delete_text: '',
}

/** A switch of the account, which goes back to the portal as it came. Read it through `isYes`. */
const flag = (initial: number | string) =>
  new Field<number | string | boolean>((value) => (typeof value === 'boolean' ? value : numberOrText().read(value)), () => initial)

/** The customer's own account, with the values that it has before the portal has answered. */
export const accountRecord = {
  account_id: 0,
  account_lid: '',
  status: '',
  pin: numberOrText(0),
  name: '',
  address: '',
  address2: '',
  city: '',
  state: '',
  zip: '',
  phone: '',
  country: '',
  payment_method: 'paypal',
  ima: 'client',
  company: '',
  currency: 'USD',
  /** "auto" or nothing: the browser's languages decide. */
  locale: 'auto',
  disable_cc: flag(0),
  disable_email_notifications: flag(0),
  disable_server_notifications: flag(0),
  fraudrecord_score: '',
  maxmind_riskscore: optional(numberOrText()),
  fraudrecord: mapOf(anything),
  maxmind: mapOf(anything),
  maxmind_score: '',
  gstin: '',
  group: '',
  cc: '',
  cc_auto: flag('0'),
  cc_exp: '',
  cc_type: '',
  cc_whitelist: 0,
  ccs: mapOf(cardShape),
  ccs_added: 0,
  disable_reinstall: flag(0),
  disable_reset: flag(0),
  email: '',
  email_abuse: '',
  email_invoices: '',
  email_settings: mapOf(anything),
  extra: mapOf(anything),
  picture: '',
  affiliate_dock_description: '',
  affiliate_dock_title: '',
  affiliate_payment_method: '',
  affiliate_paypal: '',
  referrer_coupon: '',
  reseller_markup: '',
  facebook_id: '',
  facebook_url: '',
  github_id: '',
  github_url: '',
  google_id: '',
  google_url: '',
  ssh_key: '',
  ssh_key_wrapped: '',
  api_key: '',
  api_key_wrapped: '',
  '2fa_google_key': '',
  '2fa_google_enabled': false,
  '2fa_google': 1,
  '2fa_google_split': '',
  '2fa_google_qr': '',
  timezone: '',
  affiliate_amount: optional(numberOrText()),
}

export type StoredCard = Shaped<typeof cardShape>
export type AccountRecord = Shaped<typeof accountRecord>

export const emptyAccount = (): AccountRecord => fieldsOf(accountRecord)
