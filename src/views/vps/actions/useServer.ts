import { useOpenCart } from '@/components/services/order/useOpenCart'
import { apiUrl, type Query } from '@/helpers/portal/apiUrl'
import type { ConsoleLines } from '@/helpers/portal/consoleLine'
import { api } from '@/helpers/portal/fetchWrapper'
import { numberOrText, reader, readWords, unlessZero } from '@/helpers/portal/fieldsOf'
import { moduleLink } from '@/helpers/moduleLink'
import { popup } from '@/helpers/portal/popup'
import { type AnswerOptions, useAnswer } from '@/helpers/portal/useAnswer'
import { usePurchase } from '@/helpers/portal/usePurchase'
import { type Outcome, useServerAction } from '@/helpers/portal/useServerAction'
import { useIsOpen } from '@/helpers/useIsOpen'
import { i18n } from '@/i18n'
import { useSiteStore } from '@/stores/site.store'

/** The groups of texts of the actions that show a wait dialog. */
type WaitTexts = 'buyIp' | 'changeTimezone' | 'reverseDns' | 'setupVnc'
type Telling = Outcome<{ text: string }>

const { t } = i18n.global
const gotError = (texts = 'common') => (reason: string) => t(`vps.${texts}.gotError`, { error: reason, message: reason, text: reason })

const reasonOf = (texts?: WaitTexts) => (texts === undefined || texts === 'changeTimezone' ? 'message' : 'text')

/** For the screens that tell a failed load in a pop-up. */
export const inPopup = (texts?: WaitTexts) => (failure: unknown) => popup.failure(failure, gotError(texts), reasonOf(texts))

/** An action with a wait dialog and words of its own. */
export const waiting = (texts: WaitTexts, log: ConsoleLines = 'api'): Telling => ({
  wait: t(`vps.${texts}.pleaseWait`),
  done: ({ text }) => popup.success(t(`vps.${texts}.success`, { text })),
  lead: gotError(texts),
  reason: reasonOf(texts),
  log,
})

const usual: Telling = { lead: gotError(), reason: reasonOf(), log: 'api' }

interface Server {
  id: number
  module: string
}

const serverUrl = ({ id, module }: Server, resource: string, query?: Query) => apiUrl([moduleLink(module), id, resource], query)

/** An action screen's own server: its resources and fields, and what the customer asks to be done. */
export function useServer(server: Server) {
  const site = useSiteStore()
  const { busy, run } = useServerAction()
  const url = (resource: string, query?: Query) => serverUrl(server, resource, query)

  return {
    busy,
    url,
    /** A field of the server's row or of its host's, whose names begin alike: "vps_os" or "qs_os". */
    field: (row: Record<string, unknown>, name: string) => String(row[`${site.getSettings(server.module)?.PREFIX}_${name}`] ?? ''),
    /** Without a body the portal is asked by GET. */
    submit: (action: string, body?: object, telling?: Telling) =>
      run(() => (body ? api.post(url(action), body) : api.get(url(action))).then(readWords), { ...usual, ...telling }),
  }
}

/** A change that costs nothing has no invoice. */
const readPurchase = reader({ text: '', invoice: unlessZero(numberOrText()) })

/** What can be bought for a server: the same resource tells the price and takes the order. */
export function useServerOffer<Offer>(server: Server, resource: string, read: (answer: unknown) => Offer, options?: AnswerOptions<Offer>) {
  const openCart = useOpenCart()
  const isOpen = useIsOpen()
  const url = serverUrl(server, resource)
  const offer = useAnswer(url, read, options)
  const { busy, closed, buy } = usePurchase(offer)

  async function order(body: object) {
    const answer = readPurchase(await api.post(url, body))
    return answer.invoice && !isOpen() ? { ...answer, text: `${answer.text} Its invoice is in the cart.` } : answer
  }

  return {
    offer: offer.answer,
    loading: offer.loading,
    busy,
    closed,
    /** The invoice opens in the cart. A customer who has left the screen meanwhile stays and is told. */
    buy: (body: object, telling?: Telling) => buy(() => order(body), {
      ...usual,
      ...telling,
      finish: ({ invoice }) => invoice && isOpen() && openCart([invoice]),
      reload: offer.reload,
    }),
  }
}
