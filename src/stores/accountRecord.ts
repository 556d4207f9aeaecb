/** A stored payment card as the portal shows it. Read through `isVerified` whether it can be used. */
export interface StoredCard {
  /** The number, masked by the portal. */
  cc: string
  /** MM/YYYY */
  cc_exp: string
  name?: string
  address?: string
  city?: string
  state?: string
  zip?: string
  country?: string
  phone?: string
  /** Which of the two the portal sends depends on the resource. */
  verified_cc?: string
  verified?: boolean | number | string
  /** The two charges that verify the card have been made. */
  verify_charged?: boolean | number | string
  verified_text?: string
  unverified_text?: string
  edit_text?: string
  delete_text?: string
}

/** The customer's own account, before the portal has answered. */
export const emptyAccount = () => ({
  account_id: 0,
  account_lid: '',
  status: '',
  pin: 0 as number | string,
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
  locale: 'auto' as string | null,
  disable_cc: 0,
  disable_email_notifications: 0,
  disable_server_notifications: 0,
  fraudrecord_score: '',
  maxmind_riskscore: null as number | string | null,
  fraudrecord: {} as Record<string, unknown>,
  maxmind: {} as Record<string, unknown>,
  maxmind_score: '',
  gstin: '',
  group: '',
  cc: '',
  cc_auto: '0',
  cc_exp: '',
  cc_type: '',
  cc_whitelist: 0,
  ccs: {} as Record<string, StoredCard>,
  ccs_added: 0,
  disable_reinstall: 0,
  disable_reset: 0,
  email: '',
  email_abuse: '',
  email_invoices: '',
  email_settings: {} as Record<string, unknown>,
  extra: {} as Record<string, unknown>,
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
})

export type AccountRecord = ReturnType<typeof emptyAccount> & {
  timezone?: string
  affiliate_amount?: number | string
}
