import payssion from '@/assets/images/payssion.png'
import { fieldsOf, truthy } from './portal/fieldsOf'

const images = import.meta.glob<string>('@/assets/images/corbalt/*.png', { eager: true, query: '?url', import: 'default' })
const image = (name: string) => images[`/src/assets/images/corbalt/${name}.png`] ?? ''

const paymentTypes = new Map([
  ['1', image('cashflow')],
  ['2', image('budget')],
  ['10', image('paypal')],
  ['11', image('credit-card')],
  ['12', image('merchant-account')],
  ['13', image('google-plus')],
  ['14', image('card-payment')],
  ['15', image('price-tag')],
  ['16', image('billing')],
  ['17', image('bounced-check')],
  ['18', payssion],
])

export const pdfImage = image('pdf')
export const detailsImage = image('view-details')

/** The icon of a payment type id, which arrives as a number or as text. */
export const getImage = (type: unknown): string => paymentTypes.get(String(type)) ?? image('card-payment')

/** The portal marks a paid invoice by a flag that comes as a boolean, a number or text. */
export const isPaid = (flag: unknown): boolean => fieldsOf(truthy, flag)

export const paidImage = (flag: unknown): string => image(isPaid(flag) ? 'checkmark' : 'delete')
