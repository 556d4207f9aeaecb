import { computed, reactive, ref, shallowRef, watch } from 'vue'
import { onBeforeRouteUpdate, type RouteLocationNormalized, useRoute } from 'vue-router'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { api } from '@/helpers/portal/fetchWrapper'
import { anything, listOf, mapOf, optional, reader, type Shaped } from '@/helpers/portal/fieldsOf'
import { formatCost } from '@/helpers/money'
import { loader, loadState } from '@/helpers/portal/loader'
import { useLoad, useReload } from '@/helpers/portal/useLoad'
import { useServerAction } from '@/helpers/portal/useServerAction'
import { useAccountStore } from '@/stores/account.store'
import {
  afterPrepay, allOfOneKind, canPrepay, type CartRow, cartRow, chosenRows, groupRows, labelPath, labelsOf, listedRows, ofOneKind,
  paymentObstacle, pressQuickSelect, type QuickSelect, sumOf, withoutAmount,
} from './cartRows'
import { getServerComment, serverDetails } from './serverNote'
import { useInvoiceDeletion } from './useInvoiceDeletion'
import { usePaying } from './usePaying'

/** A way to pay that the portal offers; `image` is the path of its icon there. */
const paymentMethodEntry = { text: '', image: '', link_style: '', image_style: '' }
export type PaymentMethodEntry = Shaped<typeof paymentMethodEntry>

const readCart = reader({
  ...serverDetails,
  invrows: listOf(cartRow),
  currencySymbol: '$',
  paymentMethodsData: mapOf(paymentMethodEntry),
  modules: mapOf(anything),
  modules_counts: mapOf(0),
  prepay: 0,
  payssion_min: 0,
  cc_auto: false,
  /** Currency codes by their label. */
  currency_arr: optional(mapOf('')),
  invoice_days: 0,
})

type CartAnswer = ReturnType<typeof readCart>

const wantedInvoices = ({ params }: Pick<RouteLocationNormalized, 'params'>): string[] | null =>
  params.invoices ? String(params.invoices).split(',') : null

/** What is due, what of it the customer has chosen to pay, and what that comes to. One per shown cart. */
export function useCart() {
  const account = useAccountStore()
  // A record from before may be hours old. Cards change elsewhere too, and a payment charges the portal's choice.
  const { loaded: accountLoaded, problem: accountProblem, reload: reloadAccount } = useLoad(account, account.load, 'screen')
  const currencyChange = useServerAction()

  const routeInvoices = ref<string[] | null>(null)
  /** The labels of the chosen rows. */
  const invoices = ref<string[]>([])
  const toggleStatus = new Map<string, boolean>()
  const invoiceDays = ref(0)
  openFor(useRoute())
  /** Empty until the account's own currency is known: amounts must not be taken for dollars. */
  const currency = ref('')
  /** The currency of the amounts on show. The choice is ahead of them until the portal has answered. */
  const shownCurrency = ref('USD')
  /** Whether the portal charges cards automatically. */
  const ccAuto = ref(false)
  /** The portal has spoken of it since the cart was last asked for: that answer may be older. */
  let knowsAutoCharge = false
  /** What step 4 shows. */
  const paymentMethod = ref<'paypal' | 'cc'>('paypal')

  const state = reactive(loadState())
  const ask = loader({ failed: 'error:' })
  const answer = shallowRef<CartAnswer | null>(null)
  // One subject whatever the filter: a deletion that ends after this cart was left loads the next one anew.
  const { problem, reload: loadCartData } = useReload(() => 'cart', state, load, 'screen')
  const { paying, sent, uncertain, isSettling } = usePaying(loadCartData)
  const { deleting, delete_invoice } = useInvoiceDeletion(loadCartData)
  /** What is shown is about to change. */
  const loading = computed(() => !account.isLoaded || state.loading || currencyChange.busy.value || isSettling.value)
  /** After a failure nothing is listed, so that nothing outdated is paid. */
  const cartResponse = computed(() => (problem.value ? null : answer.value))

  const invrows = computed(() => listedRows(cartResponse.value?.invrows ?? [], routeInvoices.value))
  const selected = computed(() => chosenRows(invrows.value, invoices.value))
  const prepayAvailable = computed(() => cartResponse.value?.prepay ?? 0)
  const selectedAmount = computed(() => sumOf(selected.value))
  const amountAfterPrepay = computed(() => afterPrepay(selected.value, prepayAvailable.value))

  const accountCurrency = computed(() => (account.isLoaded ? account.data.currency || 'USD' : ''))

  function takeAccountCurrency(): void {
    currency.value = accountCurrency.value
  }

  const cartUrl = (invoice_days: number | null) =>
    apiUrl(['billing', 'cart'], { invoice_days, currency: currency.value === 'USD' ? null : currency.value })

  /** The portal's own filter could hide what the address names, and an unpaid invoice would pass for a paid one. */
  function openFor(route: Pick<RouteLocationNormalized, 'params'>): void {
    routeInvoices.value = wantedInvoices(route)
    if (routeInvoices.value) invoiceDays.value = -1
  }

  /** Loads the invoices in the account's currency, and chooses all of them. */
  function load(): Promise<boolean> {
    if (!account.isLoaded) return Promise.resolve(false)
    takeAccountCurrency()
    knowsAutoCharge = false
    let rest: Promise<boolean> | undefined
    return ask(state, cartUrl(invoiceDays.value || null), (came) => {
      const cart = readCart(came)
      // A payment also takes the older invoices that share a label with those of the last days.
      if (cart.invoice_days > 0) rest = ask(state, cartUrl(-1), (all) => show(cart, readCart(all).invrows))
      else show(cart, cart.invrows)
    }).then((isThere) => rest ?? isThere)
  }

  function show(cart: CartAnswer, unpaid: CartRow[]): void {
    answer.value = { ...cart, invrows: chosenRows(unpaid, labelsOf(cart.invrows)) }
    shownCurrency.value = currency.value
    if (!knowsAutoCharge) ccAuto.value = cart.cc_auto
    invoiceDays.value = cart.invoice_days
    choose(labelsOf(invrows.value))
  }

  /** Loads the account, and then the cart in its currency. */
  async function refresh(): Promise<void> {
    const before = accountCurrency.value
    // Another currency loads the cart by itself.
    if ((await reloadAccount()) && accountCurrency.value === before) await loadCartData()
  }

  function choose(labels: string[]): void {
    invoices.value = ofOneKind(invrows.value, labels, invoices.value)
  }

  // It may have been changed elsewhere.
  watch(accountCurrency, (now) => { if (now !== currency.value) void loadCartData() }, { immediate: true })
  onBeforeRouteUpdate((to) => {
    openFor(to)
    void loadCartData()
  })

  return {
    cartResponse,
    loading,
    /** Why the cart or the account couldn't be loaded. */
    failure: computed(() => problem.value || accountProblem.value),
    invrows,
    /** The same as the table draws them. */
    groupedRows: computed(() => groupRows(invrows.value, routeInvoices.value)),
    /** Sum of the listed rows; null when one has no amount. */
    total: computed(() => (withoutAmount(invrows.value).length > 0 ? null : sumOf(invrows.value))),
    /** The chosen invoices that have no amount: with one of them nothing can be paid. */
    unpriced: computed(() => withoutAmount(selected.value)),
    invoices,
    selected,
    /** The chosen invoices as a part of an address. */
    labelPath: computed(() => labelPath(invoices.value)),
    invoiceDays,
    currency,
    ccAuto,
    paymentMethod,
    paying,
    sent,
    isSettling,
    uncertain,
    prepayAvailable,
    selectedAmount,
    amountAfterPrepay,
    /** Why nothing can be paid with money; empty when it can. */
    obstacle: computed(() => paymentObstacle(selected.value, amountAfterPrepay.value)),
    /** Whether there is something left to pay with money. */
    showMethods: computed(() => invoices.value.length > 0 && amountAfterPrepay.value > 0.01),
    showPrepay: computed(() => canPrepay(selected.value, prepayAvailable.value)),

    loadCartData,
    /** Whether the account's record is fresh: from an older one, nothing may be saved. */
    accountLoaded,
    reloadAccount,
    refresh,
    choose,
    delete_invoice,

    /** Returns what tells later whether the cart still shows what it shows now: only then a payment that began here may go on. */
    remember() {
      const [labels, shown] = [invoices.value.join(), cartResponse.value]
      return () => labels === invoices.value.join() && shown === cartResponse.value && !loading.value && !deleting.value
    },

    learnAutoCharge(isOn: boolean) {
      ccAuto.value = isOn
      knowsAutoCharge = true
    },

    checkAllRows(isOn: boolean) {
      choose(isOn ? allOfOneKind(invrows.value, invoices.value) : [])
    },

    /** Runs a quick-select button, which has a name of its own to remember whether it is on. */
    checkStatus(name: string, button: QuickSelect) {
      const isOn = toggleStatus.get(name) ?? false
      choose(pressQuickSelect(invrows.value, invoices.value, button, isOn))
      toggleStatus.set(name, !isOn)
    },

    formattedCost: (amount: number) => formatCost(amount, shownCurrency.value),

    serverNote: (row: CartRow) => (cartResponse.value ? getServerComment(row, cartResponse.value) : ''),

    /** Makes the chosen currency the account's own and shows the amounts in it. */
    saveCurrency() {
      const chosen = { currency: currency.value }
      return currencyChange.run(() => api.post(apiUrl(['account']), chosen), {
        finish: () => {
          account.accept(chosen)
          return loadCartData()
        },
        done: () => undefined,
        undo: takeAccountCurrency,
        reload: (isDone) => isDone || refresh(),
        log: { failed: 'currency update failed' },
      })
    },
  }
}

export type Cart = ReturnType<typeof useCart>
