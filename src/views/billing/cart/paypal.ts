import { settings } from '@/settings'
import type { CartRow } from './cartRows'

/** What the buyer has approved in PayPal's window. */
export interface Approval {
  orderID: string
  card?: unknown
}

interface ApprovalActions {
  /** Opens PayPal's window again. */
  restart: () => unknown
}

export interface ButtonSet {
  render: (container: HTMLElement) => Promise<unknown>
  close: () => unknown
}

interface ButtonOptions {
  createOrder: () => Promise<string>
  onApprove: (approval: Approval, actions?: ApprovalActions) => Promise<unknown>
  onError: (failure: unknown) => void
  style: { shape: string; layout: string; height: number; tagline: boolean }
}

declare global {
  interface Window {
    /** Brought by PayPal's script. */
    paypal?: { Buttons: (options: ButtonOptions) => ButtonSet }
  }
}

/** The ways to pay that PayPal offers besides its own, by the customer's country. */
const localSources: Record<string, string[]> = {
  US: ['venmo'],
  BE: ['bancontact'],
  PL: ['blik', 'p24'],
  AT: ['eps', 'trustly'],
  NL: ['ideal', 'trustly'],
  IT: ['mybank'],
  DE: ['pay-upon-invoice', 'trustly'],
  ...Object.fromEntries(['DK', 'EE', 'ES', 'FI', 'GB', 'LT', 'LV', 'NO', 'SE'].map((country) => [country, ['trustly']])),
}

/** The address of PayPal's script for a customer's country; empty without one. */
export function paypalSdkUrl(country: string, currency: string): string {
  if (!country) return ''
  const sources = localSources[country] ?? []
  const query = new URLSearchParams({
    'client-id': settings.paypalClientId,
    'integration-date': '2026-01-01',
    currency: currency || 'USD',
    intent: 'capture',
    components: 'buttons,funding-eligibility,applepay,googlepay',
    ...(sources.length > 0 && { 'enable-funding': sources.join(',') }),
  })
  return `${settings.paypalScript}?${query.toString()}`
}

export const paypalItems = (rows: CartRow[]) =>
  rows.map((row) => ({
    name: row.service,
    quantity: 1,
    category: 'DIGITAL_GOODS',
    unit_amount: { currency_code: row.invoices_currency, value: Number(row.invoices_amount).toFixed(2) },
  }))

/** The longest reference that PayPal takes. */
const maxReference = 570

/** Why the chosen invoices can't be paid by PayPal as they are shown; empty when they can. */
export function orderObstacle(chosen: CartRow[], reference: string, amount: number, currency: string): string {
  if (chosen.length === 0) return 'There is nothing to pay. Please choose an invoice.'
  if (amount === 0) return 'Your prepaid funds cover these invoices. Please pay them with PrePay.'
  if (chosen.some((row) => row.invoices_currency !== currency)) {
    return `Not all chosen invoices are in ${currency}. Please choose their currency first.`
  }
  return reference.length > maxReference ? 'Too many invoices selected for PayPal.  Please choose fewer invoices.' : ''
}

interface ErrorDetail {
  issue?: string
  description?: string
}

export interface CreateAnswer {
  id?: string
  error?: string
  details?: ErrorDetail[]
  debug_id?: string
}

/** The id of the order that the portal has created at PayPal, or the reason why there is none. */
export function createdOrder(answer: CreateAnswer): string {
  if (answer.id) return answer.id
  const detail = answer.details?.[0]
  const reason = detail && `${detail.issue} ${detail.description} (${answer.debug_id})`
  throw new Error(answer.error || reason || JSON.stringify(answer))
}

interface Transaction {
  status: string
  id: string
  /** The invoices that were paid. */
  custom_id: string
}

export interface CaptureAnswer {
  purchase_units?: { payments?: { captures?: Transaction[]; authorizations?: Transaction[] } }[]
  details?: ErrorDetail[]
  debug_id?: string
}

const refused = ['DECLINED', 'FAILED', 'DENIED', 'VOIDED']

/** The payment that went through; null when the buyer may choose another way to pay. Throws when it was refused. */
export function capturedPayment(answer: CaptureAnswer, approval: Approval): Transaction | null {
  const payments = answer.purchase_units?.[0]?.payments
  const transaction = payments?.captures?.[0] ?? payments?.authorizations?.[0]
  const detail = answer.details?.[0]
  if (detail?.issue === 'INSTRUMENT_DECLINED' && !approval.card) return null
  if (transaction && !detail && !refused.includes(transaction.status)) return transaction
  if (transaction) throw new Error(`Transaction ${transaction.status}: ${transaction.id}`)
  throw new Error(detail ? `${detail.description} (${answer.debug_id})` : JSON.stringify(answer))
}
