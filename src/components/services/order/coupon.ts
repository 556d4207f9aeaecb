import { computed, ref, shallowReactive } from 'vue'
import { fieldsOf, mapOf, numberOrText, optional, type Shaped, truthy } from '@/helpers/portal/fieldsOf'
import { popup } from '@/helpers/portal/popup'
import { escapeHtml } from '@/helpers/portal/safeHtml'
import { portalUrl } from '@/helpers/portalUrl'

const couponInfo = {
  /** A code that is worth nothing has none. */
  applies: truthy,
  /** 1: `amount` is a percentage taken off the price; 2: it is taken off the price; 3: it replaces the price. */
  type: numberOrText(0),
  amount: numberOrText(0),
  /** The amount off by currency code. */
  amounts: mapOf(numberOrText(0)),
  /** 0 when the coupon counts for every month, anything else when it counts for the first one only. */
  onetime: optional(numberOrText()),
}

/** What a coupon is worth. */
export type CouponInfo = Partial<Shaped<typeof couponInfo>>

/** The coupon pages stand outside the API and know no session. */
const couponPage = (page: string, module: string, code: string) =>
  portalUrl(page, { module, ...(code && { coupon: code }) }, { session: false })

/** The address of the small picture that shows whether a code is good. */
export const couponImage = (module: string, code: string) => couponPage('validate_coupon.php', module, code)

/** The coupon code of an order, and what the portal says about it. */
export function useCoupon(module: string) {
  const code = ref('')
  const checkedCode = ref('')
  const answers = shallowReactive(new Map<string, CouponInfo>())
  const failures = shallowReactive(new Set<string>())

  /** Asks the portal about the code, unless it was the last one asked about. */
  async function check(): Promise<void> {
    const asked = code.value
    if (asked === checkedCode.value) return
    checkedCode.value = asked
    failures.delete(asked)
    try {
      const response = await fetch(couponPage('ajax/coupon_info.php', module, asked), { cache: 'no-store' })
      if (!response.ok) throw new Error(`HTTP error ${response.status}`)
      // An answer that is no record, such as false, says that the code is worth nothing.
      answers.set(asked, fieldsOf(couponInfo, await response.json()))
    } catch (error) {
      console.error('Failed to load coupon info:', error)
      failures.add(asked)
    }
  }

  /** As `check`, but a code whose check has failed is asked about again. */
  function retry(): Promise<void> {
    if (failures.has(code.value)) checkedCode.value = ''
    return check()
  }

  /**
   * What the portal's check of an order has left of the code: it may have corrected it, or dropped it, which is told. In other
   * capitals it is the same one.
   */
  function adopt(left: string | null, corrects = true): void {
    if (left === '' && code.value !== '') void popup.warning(`The coupon code ${escapeHtml(code.value)} doesn't apply to this order.`)
    if (left !== null && corrects && left.toLowerCase() !== code.value.toLowerCase()) code.value = left
  }

  const outcome = computed(() => {
    if (failures.has(code.value)) return 'failed'
    const info = answers.get(code.value)
    if (!info) return 'open'
    return info.applies ? 'applies' : 'refused'
  })

  return {
    module,
    code,
    /** The last code that the portal was asked about. */
    checkedCode,
    /** Empty until the portal has answered for exactly the code that stands in the field now. */
    info: computed<CouponInfo>(() => answers.get(code.value) ?? {}),
    /** How the check of the code in the field has ended. */
    outcome,
    check,
    adopt,
    retry,
  }
}

export type Coupon = ReturnType<typeof useCoupon>
