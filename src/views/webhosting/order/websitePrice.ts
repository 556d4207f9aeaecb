import { discountOf } from '@/components/services/order/billingCycles'
import type { CouponInfo } from '@/components/services/order/coupon'
import { numberOf } from '@/helpers/portal/fieldsOf'
import type { Plan, ServiceOffer } from './websiteOffer'

interface PriceInputs {
  plan: Pick<Plan, 'services_cost'> | undefined
  /** A special offer, or the months of a billing cycle. */
  term: ServiceOffer | number
  coupon: CouponInfo
}

interface WebsitePrice {
  /** Before any discount, as the portal wrote it. */
  cost: number | string
  months: number | string
  total: string
  renewalCost: number | string
  renewalMonths: number | string
}

/** Every figure of the form and of the confirmation. Null when the portal has named no price. */
export function websitePrice({ plan, term, coupon }: PriceInputs): WebsitePrice | null {
  const couponAmount = coupon.applies ? numberOf(coupon.amounts?.USD) ?? 0 : 0
  const lessCoupon = (cost: number) => (cost - couponAmount).toFixed(2)

  const cost = typeof term === 'number' ? plan?.services_cost ?? null : term.intro_cost
  const figure = numberOf(cost)
  if (cost === null || figure === null) return null
  if (typeof term !== 'number') {
    return { cost, months: term.intro_frequency, total: lessCoupon(figure), renewalCost: term.renewal_cost, renewalMonths: term.renewal_frequency }
  }

  // The months earn their discount, but don't multiply the price.
  const discounted = figure * ((100 - discountOf(term)) / 100)
  const total = lessCoupon(discounted)
  const isForEveryTerm = String(coupon.onetime ?? 0) === '0'
  return { cost, months: term, total, renewalCost: isForEveryTerm ? total : discounted.toFixed(2), renewalMonths: term }
}
