import { countOf, type Exceptions, type Fault, type Language, type Text } from './language.ts'
import { addressesOf } from './letters.ts'

const PROVIDER = 'Vantorellix'
const providerAsWord = new RegExp(`(?<!\\p{sc=Latin})${PROVIDER}(?!\\p{sc=Latin})`, 'gu')

const fixedKeys = new Set([
  'common.menu.vps', 'common.export.xlsx', 'common.export.xls', 'common.export.json', 'common.export.bbcode', 'common.export.markdown',
  'common.account.googleAuthenticator', 'billing.cart.bankName', 'billing.cart.bankAccountNo', 'billing.cart.bankIfsc', 'billing.creditCard.cvv',
  'billing.invoices.id', 'billing.invoices.pdf', 'vps.view.linkTitle', 'vps.view.vzid', 'vps.order.kvmLinux', 'vps.order.hyperV', 'dns.editor.ttl',
  'domains.dnssec.importPlaceholder',
])

export const isFixed = (key: string) => fixedKeys.has(key) || /^common\.export\.\w+Short$/.test(key)

export function* fixedFaults({ key, text, english }: Text): Generator<Fault> {
  if (isFixed(key) && text !== english) yield ['fixed', `must be "${english}" in every language`]
  for (const address of addressesOf(english)) {
    if (!addressesOf(text).includes(address)) yield ['address', `must hold "${address}" unchanged`]
  }
  const wanted = countOf(PROVIDER, english)
  if (countOf(PROVIDER, text) !== wanted) yield ['provider', `names "${PROVIDER}" ${countOf(PROVIDER, text)} times, English ${wanted}`]
  else if ((text.match(providerAsWord) ?? []).length !== wanted) yield ['provider', `"${PROVIDER}" stays unchanged: join a prefix or ending by a hyphen`]
}

const sharedViewTexts = ['package', 'nextInvoiceDate', 'billing', 'billed', 'statusIs', 'links', 'welcomeEmailConfirm', 'emailSent', 'emailSentMessage']

const twins: [key: string, twin: string][] = [
  ['common.confirm.yes', 'common.labels.yes'],
  ['common.confirm.no', 'common.labels.no'],
  ['common.breadcrumb.home', 'common.nav.home'],
  ['common.services.cancelService', 'common.confirm.cancelService'],
  ['tickets.new.title', 'tickets.list.newTicket'],
  ['tickets.new.subjectPlaceholder', 'tickets.new.subject'],
  ['domains.whois.disableTitle', 'domains.whois.disableAndCancel'],
  ...['ssl', 'mail'].flatMap((namespace) => sharedViewTexts.map((name): [string, string] => [`${namespace}.view.${name}`, `licenses.view.${name}`])),
]

/** Texts that are one with another, or name a button. */
export function* matchFaults({ texts }: Language, { quotes = ['"', '"'] }: Exceptions): Generator<[key: string, ...Fault]> {
  for (const [key, twin] of twins) {
    if (texts.has(key) && texts.has(twin) && texts.get(key) !== texts.get(twin)) yield [key, 'match', `must equal ${twin}, "${texts.get(twin)}"`]
  }
  const mentions = [
    { key: 'billing.paymentTypes.ccNote', button: 'billing.creditCard.verifyButton', around: quotes },
    { key: 'billing.cart.addCardPrompt', button: 'billing.cart.addNewCard', around: ['', ''] },
  ]
  for (const { key, button, around } of mentions) {
    const [text, label] = [texts.get(key), texts.get(button)]
    if (!text || !label) continue
    const wanted = around.join(label)
    if (!text.includes(wanted)) yield [key, text.toLowerCase().includes(wanted.toLowerCase()) ? 'capitals' : 'match', `must hold ${wanted} letter for letter, as ${button} has it`]
  }
}
