import { discountOf } from '@/components/services/order/billingCycles'
import type { CouponInfo } from '@/components/services/order/coupon'
import { cycleDiscount, price } from '@/components/services/order/packageSummary'
import { numberOf } from '@/helpers/portal/fieldsOf'
import type { VpsChoice, VpsOrderOptions } from './vpsOffer'

/** What the portal says that an order costs, as far as it has said it. */
export interface CheckedCosts {
  sliceCost?: number | string | null
  serviceCost?: number | string | null
  monthlyServiceCost?: number | string | null
}

export type PriceInputs = VpsOrderOptions & VpsChoice & { couponInfo: CouponInfo; checkedCosts?: CheckedCosts }

const toCents = (amount: number) => Number(amount.toFixed(2))
/** What the portal wrote as text is shown as it came. */
const asTold = (told: number | string | null | undefined, cost: number) => (typeof told === 'string' ? told : toCents(cost))

function baseCost(inputs: PriceInputs): number {
  const onSsd = inputs.curSsd === 1
  switch (inputs.vpsPlatform) {
    case 'kvmstorage': return inputs.vpsSliceKvmStorageCost
    case 'hyperv': return inputs.vpsSliceHypervCost
    case 'openvz': return onSsd ? inputs.vpsSliceSsdOvzCost : inputs.vpsSliceOvzCost
    case 'virtuozzo': return onSsd ? inputs.vpsSliceSsdVirtuozzoCost : inputs.vpsSliceVirtuozzoCost
    case 'xen': return inputs.vpsSliceXenCost
    case 'lxc': return inputs.vpsSliceLxcCost
    case 'vmware': return inputs.vpsSliceVmwareCost
    default: return inputs.osDistro === 'windows' ? inputs.vpsSliceKvmWCost : inputs.vpsSliceKvmLCost
  }
}

/** What a slice costs with a coupon: the first one, each further one, and each one in the months that follow. */
function withCoupon(slice: number, { couponInfo, vpsPlatform, currencySymbol }: PriceInputs) {
  const { type, amount = 0, onetime } = couponInfo
  if (!couponInfo.applies) return { first: slice, each: slice, monthly: slice, label: '', text: '' }

  const value = numberOf(amount) ?? 0
  const effect = {
    1: { first: (slice * (100 - value)) / 100, label: 'Discount', text: `${amount}% Off` },
    2: { first: slice - value, label: 'Discount', text: `-${price(currencySymbol, amount)}` },
    3: { first: value, label: 'Price', text: `${price(currencySymbol, amount)} per slice` },
  }[Number(type)] ?? { first: slice, label: '', text: '' }
  if (effect.first > 0 && effect.first < 0.01) effect.first = 0.01

  // With this amount the portal marks a coupon that is for the first slice only, at half its price on these platforms.
  const onlyFirst = value === 0.01
  if (onlyFirst && ['kvm', 'hyperv'].includes(vpsPlatform)) Object.assign(effect, { first: slice / 2, text: '50% Off' })

  const each = onlyFirst ? slice : effect.first
  const always = String(onetime) === '0'
  const label = ['Coupon', !always && 'First Month', effect.label].filter(Boolean).join(' ')
  return { ...effect, each, monthly: always ? each : slice, label }
}

/**
 * Every figure and text of a server's price. It is the page's own reckoning until the portal has checked the order: from
 * then on the portal's costs stand, which leave out the control panel as ours do.
 */
export function vpsPrice(inputs: PriceInputs) {
  const { templates, vpsPlatform, location, slices, period, curControl, currencySymbol, couponInfo, checkedCosts } = inputs
  const slice = baseCost(inputs) * (Number(location) === 3 ? inputs.vpsNyCost : 1)
  const coupon = withCoupon(slice, inputs)

  const cycle = (100 - discountOf(period)) / 100
  const monthly = coupon.monthly * slices * cycle
  const firstMonth = (coupon.first + coupon.each * (slices - 1)) * cycle
  const costs = {
    sliceCost: numberOf(checkedCosts?.sliceCost) ?? coupon.each,
    serviceCost: numberOf(checkedCosts?.serviceCost) ?? firstMonth + monthly * (period - 1),
    monthlyServiceCost: numberOf(checkedCosts?.monthlyServiceCost) ?? monthly,
  }
  const controlCost = { cpanel: inputs.cpanelCost, da: inputs.daCost }[curControl] ?? 0

  // A platform without an operating system has nothing to sell yet.
  const isOffered = Object.keys(templates[vpsPlatform] ?? {}).length > 0
  const totalCost = isOffered || checkedCosts ? toCents(costs.serviceCost + controlCost * period) : 0

  const sliceCostText = `${currencySymbol}${toCents(slice)}`
  const isReplaced = couponInfo.applies && Number(couponInfo.type) === 3
  return {
    sliceCost: asTold(checkedCosts?.sliceCost, costs.sliceCost),
    serviceCost: toCents(costs.serviceCost),
    monthlyServiceCost: toCents(costs.monthlyServiceCost),
    /** The control panel's, for the whole period. */
    controlCost: toCents(controlCost * period),
    /** Due now. */
    totalCost: controlCost ? totalCost : asTold(checkedCosts?.serviceCost, totalCost),
    totalCostDisplay: `${currencySymbol}${totalCost.toFixed(2)}`,
    /** Due each month from then on. */
    renewalCost: controlCost ? toCents(costs.monthlyServiceCost + controlCost) : asTold(checkedCosts?.monthlyServiceCost, costs.monthlyServiceCost),
    /** Markup. */
    sliceCostHtml: `${isReplaced ? `<s class="text-danger">${sliceCostText}</s>` : sliceCostText} ${isOffered ? 'Per Slice' : 'per slice'}`,
    couponPriceLabel: coupon.label,
    couponPriceText: coupon.text,
    cycleDiscountText: cycleDiscount(period),
  }
}
