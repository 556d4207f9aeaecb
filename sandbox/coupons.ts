import type { CouponInfo } from '@/components/services/order/coupon'
import type { Portal } from './portal'

/** Codes to try on every order screen. */
const codes: Record<string, CouponInfo> = {
  SAVE20: { applies: true, type: 1, amount: 20, onetime: 0 },
  MINUS2: { applies: true, type: 2, amount: '2.00', amounts: { USD: 2, EUR: 1.8 }, onetime: 1 },
  ONLY3: { applies: true, type: 3, amount: 3, onetime: 1 },
}

export const couponCodes = Object.keys(codes)

export const couponOf = (code = ''): CouponInfo => codes[code.toUpperCase()] ?? {}

export const isCoupon = (code: string) => 'applies' in couponOf(code)

/** What a price becomes with a coupon: when the service is ordered, and at each renewal. */
export function withCoupon(cost: number, code: string): { first: number; renewal: number } {
  const { type, amount = 0, onetime } = couponOf(code)
  const reduced = [cost, cost * (1 - Number(amount) / 100), cost - Number(amount), Number(amount)][Number(type ?? 0)] ?? cost
  return { first: reduced, renewal: onetime === 0 ? reduced : cost }
}

const signs = { none: ['#adb5bd', 'M6 10h8'], good: ['#198754', 'M5 10l3.5 4L15 6'], bad: ['#dc3545', 'M6 6l8 8M14 6l-8 8'] }

export function coupons({ site }: Portal): void {
  site.get('/validate_coupon.php', (context) => {
    const code = context.req.query('coupon')
    const [color, line] = signs[!code ? 'none' : isCoupon(code) ? 'good' : 'bad']
    return context.body(
      `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 20" fill="none" stroke="#fff" stroke-width="2.5"><circle cx="10" cy="10" r="10" fill="${color}" stroke="none"/><path d="${line}"/></svg>`,
      200,
      { 'Content-Type': 'image/svg+xml' },
    )
  })
  site.get('/ajax/coupon_info.php', (context) => context.json(couponOf(context.req.query('coupon'))))
}
