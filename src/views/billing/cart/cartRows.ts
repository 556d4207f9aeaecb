import { formatCost } from '@/helpers/money'
import { numberOrText, optional, type Shaped } from '@/helpers/portal/fieldsOf'

/** An unpaid invoice as the cart lists it. */
export const cartRow = {
  /** Rows that share it are chosen and paid together. */
  service_label: '',
  invoices_id: numberOrText(),
  /** Null without one in the cart's currency: such an invoice isn't free. */
  invoices_amount: optional(0),
  invoices_currency: '',
  /** The type of the service, or "default". */
  invoices_module: '',
  invoices_service: numberOrText(0),
  invoices_description: '',
  service: '',
  date: '',
  service_status: '',
  /** The amount with its currency. */
  currency_display: '',
  days_old: optional(0),
  /** The first row of a service whose invoices are grouped. */
  service_line: false,
  /** A further row of such a group. */
  collapse: false,
}

/** An invoice that buys prepaid funds has `prepay_invoice`, whatever its value but 0: so the shape must not fill it in. */
export type CartRow = Shaped<typeof cartRow> & { prepay_invoice?: unknown }

const isPrepay = (row: CartRow) => 'prepay_invoice' in row && String(row.prepay_invoice) !== '0'

export const labelsOf = (rows: CartRow[]): string[] => [...new Set(rows.map((row) => row.service_label))]

export const chosenRows = (rows: CartRow[], labels: string[]): CartRow[] => rows.filter((row) => labels.includes(row.service_label))

/** Whether the cart was opened for this invoice, by its id or by its label. */
const isNamed = (row: CartRow, wanted: readonly string[] | null): boolean =>
  wanted !== null && (wanted.includes(row.service_label) || wanted.includes(String(row.invoices_id)))

/**
 * Which of the unpaid invoices the cart lists: those that it was opened for, or all but purchases of prepaid funds. A payment
 * takes all that share a label, so each brings the others along.
 */
export const listedRows = (rows: CartRow[], wanted: readonly string[] | null): CartRow[] =>
  chosenRows(rows, labelsOf(rows.filter((row) => (wanted ? isNamed(row, wanted) : !isPrepay(row)))))

/**
 * The rows as the table draws them. A further row of a service stands below its main row, and is folded until that is pressed,
 * unless the cart was opened for it. Where the main row isn't listed, it stands for itself.
 */
export function groupRows(rows: CartRow[], wanted: readonly string[] | null) {
  const groupOf = ({ invoices_module, invoices_service }: CartRow) => `${invoices_module} ${invoices_service}`
  const groups = new Set(rows.filter((row) => row.service_line).map(groupOf))
  const isFurther = (row: CartRow) => row.collapse && !row.service_line && groups.has(groupOf(row))
  const isFolded = (row: CartRow) => isFurther(row) && !isNamed(row, wanted)
  const foldable = new Set(rows.filter(isFolded).map(groupOf))
  return rows.map((row) => {
    const group = groupOf(row)
    return { row, group, isFurther: isFurther(row), isFolded: isFolded(row), unfolds: row.service_line && foldable.has(group) }
  })
}

/**
 * Prepaid funds can't pay for prepaid funds, so the two kinds of invoices are never chosen together: what the customer
 * adds last decides which kind stays.
 */
export function ofOneKind(rows: CartRow[], labels: string[], before: string[]): string[] {
  const deciding = rows.find(({ service_label }) => labels.includes(service_label) && !before.includes(service_label))
  if (!deciding) return labels
  return labels.filter((label) => {
    const row = rows.find(({ service_label }) => service_label === label)
    return !row || isPrepay(row) === isPrepay(deciding)
  })
}

/** All invoices of the kind that is chosen now, or of the first one's. */
export function allOfOneKind(rows: CartRow[], labels: string[]): string[] {
  const deciding = chosenRows(rows, labels)[0] ?? rows[0]
  return deciding ? labelsOf(rows.filter((row) => isPrepay(row) === isPrepay(deciding))) : []
}

/** A button that chooses invoices by what they have in common, and takes them out again when it is pressed once more. */
export interface QuickSelect {
  holds: (row: CartRow) => boolean
  /** Whether the other invoices change to the contrary. */
  complement: boolean
}

export const quickSelects = {
  all: { holds: (row) => !isPrepay(row), complement: true },
  recent: { holds: ({ days_old }) => days_old !== null && days_old <= 31, complement: true },
  active: { holds: ({ service_status }) => service_status === 'active', complement: true },
} satisfies Record<string, QuickSelect>

export const ofModule = (module: string): QuickSelect => ({
  holds: ({ invoices_module }) => invoices_module === module,
  complement: false,
})

/** What is chosen after a press of the button; `isOn` after every second one. */
export function pressQuickSelect(rows: CartRow[], labels: string[], { holds, complement }: QuickSelect, isOn: boolean): string[] {
  const chosen = new Set(labels)
  for (const row of rows) {
    const fits = holds(row)
    if (!fits && !complement) continue
    if (fits === isOn) chosen.delete(row.service_label)
    else chosen.add(row.service_label)
  }
  return [...chosen]
}

/** Sums of decimal amounts carry tiny errors, and converted amounts further digits, which would decide whether something is left to pay. */
export const toCents = (amount: number) => Math.round(amount * 100) / 100

/** The amounts as they are paid. One in another currency says nothing about what is to be paid in this one. */
export const inCurrency = (rows: CartRow[], currency: string): CartRow[] =>
  rows.map((row) => {
    const { invoices_amount: amount, invoices_currency } = row
    return { ...row, invoices_amount: amount !== null && [currency, ''].includes(invoices_currency) ? toCents(amount) : null }
  })

/** The ids of the invoices without an amount. A sum over one of them is neither shown nor paid. */
const withoutAmount = (rows: CartRow[]) => rows.filter((row) => row.invoices_amount === null).map((row) => row.invoices_id)

const sumOf = (rows: CartRow[]): number => toCents(rows.reduce((sum, row) => sum + (row.invoices_amount ?? 0), 0))

/** Why the chosen invoices can't be paid with money; empty when they can. */
function obstacleOf(chosen: CartRow[], amount: number, left: number): string {
  if (chosen.length === 0) return 'There is nothing to pay. Please choose an invoice.'
  if (amount <= 0) return 'Nothing is due for these invoices.'
  return left === 0 ? 'Your prepaid funds cover these invoices. Please pay them with PrePay.' : ''
}

/** Only a purchase of prepaid funds or of a service that isn't active yet can be dropped. */
export const canDelete = (row: CartRow) => (isPrepay(row) && Boolean(row.prepay_invoice)) || row.service_status === 'pending'

/** The listed invoices, and what the chosen ones of them come to. `invoices` are the labels of those. */
export function billOf(invrows: CartRow[], invoices: string[], prepayAvailable: number, currency: string) {
  const chosen = chosenRows(invrows, invoices)
  const paysFunds = chosen.some(isPrepay)
  const selectedAmount = sumOf(chosen)
  const amountAfterPrepay = paysFunds ? selectedAmount : Math.max(0, toCents(selectedAmount - prepayAvailable))
  const isCovered = ({ invoices_amount }: CartRow) => invoices_amount !== null && invoices_amount <= prepayAvailable
  return {
    invrows,
    /** Null when one of the listed invoices has no amount. */
    total: withoutAmount(invrows).length > 0 ? null : sumOf(invrows),
    invoices,
    chosen,
    /** The chosen invoices that have no amount: with one of them nothing can be paid. */
    unpriced: withoutAmount(chosen),
    currency,
    prepayAvailable,
    selectedAmount,
    amountAfterPrepay,
    obstacle: obstacleOf(chosen, selectedAmount, amountAfterPrepay),
    /** Whether there is something left to pay with money. */
    showMethods: chosen.length > 0 && amountAfterPrepay > 0.01,
    /** Whether the funds pay for at least one of the chosen invoices. They don't buy prepaid funds. */
    showPrepay: prepayAvailable > 0 && !paysFunds && chosen.some(isCovered),
    formattedCost: (amount: number) => formatCost(amount, currency),
  }
}
export type Bill = ReturnType<typeof billOf>

/** The invoices of these labels as a part of an address. */
export const labelPath = (labels: string[]): string => labels.map(encodeURIComponent).join(',')
