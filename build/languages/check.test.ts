import { expect, test } from 'vitest'
import { checkAmong } from './check.ts'
import { servedEntries } from './keys.ts'
import { unknownKeys } from './keysInCode.ts'
import { type Catalog, type Exceptions, parseLanguage, type Rule } from './language.ts'

type Texts = Record<string, string>

function languageOf(code: string, texts: Texts) {
  const catalogs: Catalog = {}
  for (const [key, text] of Object.entries(texts)) {
    const path = key.split('.')
    const name = path.pop() ?? ''
    const group = path.reduce((node, part) => {
      const child = node[part]
      return typeof child === 'object' ? child : (node[part] = {})
    }, catalogs)
    group[name] = text
  }
  return parseLanguage(code, Object.fromEntries(Object.entries(catalogs).map(([namespace, catalog]) => [namespace, JSON.stringify(catalog)])))
}

function findings(english: Texts, texts: Texts, exceptions: Partial<Exceptions> = {}, other: Texts = {}): string[] {
  const [en, xx] = [languageOf('en', english), languageOf('xx', texts)]
  return checkAmong(en, [en, xx, languageOf('yy', other)])(xx, { scripts: ['Latin'], ...exceptions }).map(({ key, rule }) => `${key} ${rule}`)
}

const russian = { scripts: ['Cyrillic'] }
const hindi = { scripts: ['Devanagari'] }
const japanese = { scripts: ['Han', 'Hiragana', 'Katakana'] }
const thai = { scripts: ['Thai'] }
const telugu = { scripts: ['Telugu'], characters: ['\u200C'] }
const persian = { scripts: ['Arabic'], characters: ['\u200C'], ownDigits: true }

test.each<[rule: Rule, english: string, broken: string, sound: string, exceptions?: Partial<Exceptions>, key?: string]>([
  ['placeholder', 'Pay {cost}', 'Zahle {Kosten}', '{cost} zahlen'],
  ['placeholder', 'Pay {cost}', 'Zahle {cost} {cost}', 'Zahle {cost}'],
  ['placeholder', 'Pay', 'Zahle }', 'Zahle'],
  ['placeholder', 'Pay', 'Zahle | Zahlt', 'Zahle'],
  ['placeholder', "Renew {'@'} {cost}", 'Neu @ {cost}', "Neu {'@'} {cost}"],
  ['placeholder', 'Tag #{number}', 'Marke #{number}', 'Marke', { placeholders: { 'common.text': [] } }],
  ['placeholder', 'None | {count} a | {count} b', '{count} c | {count} d', 'Kein | {count} c | {count} d', {}, 'dashboard.serviceCount'],
  ['form', 'Menu', 'Menu\u0308', 'Menü'],
  ['form', 'Pay', '', 'Zahle'],
  ['form', 'Pay', 'Zahle ', 'Zahle'],
  ['form', 'Pay now', 'Zahle  jetzt', 'Zahle jetzt'],
  ['form', 'Pay now', 'Zahle\u00A0jetzt', 'Zahle jetzt'],
  ['form', 'Pay\nnow', 'Zahle jetzt', 'Zahle\njetzt'],
  ['form', 'Pay & go', 'Zahle &amp; geh', 'Zahle & geh'],
  ['form', 'Pay', '<b>Zahle</b>', 'Zahle'],
  ['form', 'The order', 'L’ordre', "L'ordre ‘un’"],
  ['form', 'Servers', '\u200Fسرورها', 'سرور\u200Cها', persian],
  ['form', 'Servers', 'سرورها\u200C', 'سرور\u200Cها', persian],
  ['form', 'Renew {name}', '{name} \u200Cని పునరుద్ధరించండి', '{name}\u200Cని పునరుద్ధరించండి', telugu],
  ['form', 'Show', '\u0E40\u0E40สดง', '\u0E41สดง', thai],
  ['form', 'Do', 'ท\u0E4D\u0E32', 'ท\u0E33', thai],
  ['form', 'Water', 'ນ\u0ECD\u0EC9\u0EB2', 'ນ\u0EC9\u0EB3', { scripts: ['Lao'] }],
  ['form', 'Name', 'ชื\u0E48\u0E48อ', 'ชื\u0E48อ', thai],
  ['form', 'Server', 'सर\u094D\u094Dवर', 'सर\u094Dवर', hindi],
  ['form', 'I agree.', 'Ich stimme zu. Ich stimme zu. Ich stimme zu. Ich stimme zu.', 'Ich stimme zu.'],
  ['mark', 'Sure?', 'Sicher.', 'Sicher?'],
  ['mark', 'Done.', '完了', '完了。', japanese],
  ['mark', 'Port No', 'Port-Nr.:', 'Port-Nr.'],
  ['mark', 'Sure?', 'Վստա՞հ եք', 'Վստա՞հ եք:', { scripts: ['Armenian'], marks: { '?': [':'] } }],
  ['shape', '{symbol}{cost} each', 'je {cost}{symbol}', 'je {symbol}{cost}'],
  ['shape', 'Bad email', '"דואר" שגוי', 'דוא"ל שגוי', { scripts: ['Hebrew'] }, 'validation.email'],
  ['script', 'Server', 'Sеrver', 'Server'],
  ['script', 'Server', 'सর्वर', 'सर्वर', hindi],
  ['mixed', 'Server', 'Сeрвер', 'Сервер VPS-а', russian],
  ['latin', 'Order VPS with cPanel', 'cPanel付きVPSをOrder', 'cPanel付きVPSをオーダー', japanese],
  ['latin', 'EDIT', 'EDIT', 'ПРАВКА', russian],
  ['latin', 'New API Key', 'नई Key', 'नई API Key', { ...hindi, latin: ['API Key'] }],
  ['number', 'Under $1.00', 'Unter $100', 'Unter $1,00'],
  ['number', '3-5 days', '۳ تا ۶ روز', '۳ تا ۵ روز', persian],
  ['number', '30 days', '३० दिन', '30 दिन', hindi],
  ['number', '30 days', 'Dreißig Tage', '30 Tage'],
  ['number', '1 Year', '2 Jahre', 'Ein Jahr', { numbersInWords: ['common.text'] }],
  ['number', 'Two amounts', '3つの金額', '2つの金額', japanese],
  ['fixed', 'TTL', 'Dauer', 'TTL', {}, 'dns.editor.ttl'],
  ['address', "Email bill{'@'}shop.example.", "An bill{'@'}laden.example.", "An bill{'@'}shop.example."],
  ['provider', 'Allow Vantorellix', 'Salli meille', 'Salli Vantorellix'],
  ['provider', 'Allow Vantorellix', 'Salli Vantorellixin', 'Salli Vantorellix-palvelun'],
  ['english', 'Close this ticket right now', 'Close This Ticket Right Now', 'Ticket sofort schließen'],
  ['english', 'Please add an address to continue', 'Please add an Anschrift to continue', 'Zum Fortfahren Anschrift ergänzen'],
  ['english', 'Back up everything that you want to keep before you continue', 'Sichern Sie everything that you want to keep', 'Sichern Sie erst alles Wichtige'],
])('[%s] for %j, %j is found', (rule, english, broken, sound, exceptions = {}, key = 'common.text') => {
  expect(findings({ [key]: english }, { [key]: broken }, exceptions)).toEqual([`${key} ${rule}`])
  expect(findings({ [key]: english }, { [key]: sound }, exceptions)).toEqual([])
})

test('a text that the runtime refuses is found, though it has the English placeholders', () => {
  expect(findings({ 'common.text': 'Pay {the cost}' }, { 'common.text': 'Zahle {the cost}' })).toEqual(['common.text runtime'])
})

const [a, b, c] = [{ 'common.a': 'A' }, { 'common.b': 'B' }, { 'vps.c': 'C' }]

test.each<[name: string, texts: Texts, exceptions: Partial<Exceptions>, found: string[]]>([
  ['a missing catalog', { ...a, ...b }, {}, ['vps catalog']],
  ['a catalog too many', { ...a, ...b, ...c, 'more.d': 'D' }, {}, ['more catalog']],
  ['a missing key', { ...a, ...c }, {}, ['common.b keys']],
  ['another order', { ...b, ...a, ...c }, {}, ['common.a keys']],
  ['an unknown key', { ...a, ...b, ...c, 'vps.d': 'D' }, {}, ['vps.d keys']],
  ['a key that it should lack', { ...a, ...b, ...c }, { lacks: ['common.b'] }, ['common.b keys']],
  ['a key that it should add', { ...a, ...b, ...c }, { adds: ['vps.d'] }, ['vps.d keys']],
  ['an exception for no key', { ...a, ...b, ...c }, { lacks: ['common.z'] }, ['common.z exceptions']],
  ['its own keys', { ...a, ...c, 'vps.d': 'D {n}' }, { lacks: ['common.b'], adds: ['vps.d'], placeholders: { 'vps.d': ['n'] } }, []],
  ['a waived rule, beside one that holds', { 'common.a': 'A!', 'common.b': 'B!', ...c }, { waives: { mark: ['common.a'] } }, ['common.b mark']],
])('a language with %s', (_, texts, exceptions, found) => {
  expect(findings({ ...a, ...b, ...c }, texts, exceptions)).toEqual(found)
})

test('a new text may wait for its translation as long as some language lacks it', () => {
  const en = languageOf('en', { ...a, ...b, ...c })
  const [waiting, done] = [languageOf('xx', a), languageOf('yy', { ...a, ...b, ...c })]
  const languages = [en, waiting, done]
  const found = (untranslated: string[]) => checkAmong(en, languages, untranslated)(waiting, { scripts: ['Latin'] }).map(({ key }) => key)
  expect(found(['common.b', 'vps'])).toEqual([])
  expect(found(['common'])).toEqual(['vps'])

  const served = (entries: string[], lacks: string[] = []) => servedEntries(entries, en, languages, { xx: { scripts: [], lacks } }).map(({ key }) => key)
  expect(served(['common.a', 'common.b', 'common.z', 'vps'])).toEqual(['common.a', 'common.z'])
  expect(served(['common.b'], ['common.b'])).toEqual(['common.b'])
})

test('a file that is no catalog, and a language without a script, are findings', () => {
  const en = languageOf('en', { ...a, ...c })
  const check = checkAmong(en, [en])
  const broken = parseLanguage('xx', { common: '{ "a": ', vps: '{ "c": 1 }' })
  expect(check(broken, { scripts: ['Latin'] })).toMatchObject([{ code: 'xx', key: 'common', rule: 'catalog' }, { code: 'xx', key: 'vps', rule: 'catalog' }])
  expect(check(broken)).toMatchObject([{ rule: 'exceptions' }])
})

test('texts that belong together must match', () => {
  const texts = (yes: string, note: string) => ({ 'common.labels.yes': 'Ja', 'common.confirm.yes': yes, 'billing.creditCard.verifyButton': 'Los', 'billing.paymentTypes.ccNote': note })
  const english = { ...texts('Yes', 'Click "Go"'), 'common.labels.yes': 'Yes' }
  expect(findings(english, texts('Gut', 'Drücke «Los»'))).toEqual(['common.confirm.yes match', 'billing.paymentTypes.ccNote match'])
  expect(findings(english, texts('Ja', 'Drücke "los"'))).toEqual(['billing.paymentTypes.ccNote capitals'])
  expect(findings(english, texts('Ja', 'Drücke «Los»'), { quotes: ['«', '»'] })).toEqual([])
})

test.each([
  ['common.labels.yes', 'common.labels.no'],
  ['common.buttons.enable', 'common.buttons.disable'],
  ['common.buttons.start', 'common.buttons.stop'],
  ['common.buttons.cancel', 'common.buttons.delete'],
  ['common.buttons.cancel', 'common.confirm.yesCancelIt'],
])('%s and %s must differ', (key, other) => {
  const english = { [key]: 'One', [other]: 'Two' }
  expect(findings(english, { [key]: 'Eins', [other]: 'EINS.' })).toEqual([`${other} contrast`])
  expect(findings(english, { [key]: 'Eins', [other]: 'Zwei' })).toEqual([])
})

test('a long text that says less or more than the English one is found by its length', () => {
  const consent = 'Mit dem Haken bestätigen Sie, dass sich das Abonnement bis zur Kündigung jeden Monat verlängert.'
  const texts = (text: string, others = consent) => ({ 'common.a': others, 'common.b': others, 'common.c': text })
  const englishConsent = 'By checking this box, you acknowledge that the subscription renews every month until canceled.'
  const english = texts(englishConsent, englishConsent)
  expect(findings(english, texts('Mit dem Haken bestätigen Sie das Abonnement.'))).toEqual(['common.c length'])
  expect(findings(english, texts(`${consent} ${consent}`))).toEqual(['common.c length'])
  expect(findings(english, texts('Mit dem Haken bestätigen Sie, dass sich das Abonnement monatlich verlängert.'))).toEqual([])
  expect(findings(english, texts('Sie bestätigen das Abonnement.'), { waives: { length: ['common.c'] } })).toEqual([])
})

test('a third of the labels left in English is found, but for words that the language shares', () => {
  const labels = (word: string, own = 0) => Object.fromEntries([...'abcdefghi'].map((letter, index) => [`vps.${letter}`, index < own ? `eigen${letter}` : `${word}${letter}`]))
  expect(findings(labels('label'), labels('label', 6))).toEqual(['* disguise'])
  expect(findings(labels('label'), labels('label', 8))).toEqual([])
  expect(findings(labels('label'), labels('label', 6), { waives: { english: ['vps.g', 'vps.h', 'vps.i'] } })).toEqual([])
})

test('English or another language in disguise is found, in one catalog too, but a sister language is not', () => {
  const ten = (namespace: string, words: string, own = 0) => Object.fromEntries([...'abcdefghij'].map((letter, index) => [`${namespace}.${letter}`, `${index < own ? 'eigen' : words} ${letter}`]))
  expect(findings(ten('vps', 'Order now'), ten('vps', 'ORDER-NOW', 5))).toEqual(['* disguise'])
  expect(findings(ten('vps', 'Order now'), ten('vps', 'Order now', 9))).toEqual([])

  const english = { ...ten('vps', 'A sentence of so very many plain words'), ...ten('mail', 'Another sentence of just as many plain words') }
  const sister = (ownInVps: number, ownInMail: number) => ({ ...ten('vps', 'Satz', ownInVps), ...ten('mail', 'Wort', ownInMail) })
  expect(findings(english, sister(2, 2), {}, sister(0, 0))).toEqual(['* disguise'])
  expect(findings(english, sister(0, 10), {}, sister(0, 0))).toEqual(['vps disguise'])
  expect(findings(english, sister(6, 6), {}, sister(0, 0))).toEqual([])
})

test.each([
  ["t('vps.view.title')", []],
  ["t('vps.view.titel')", ['vps.view.titel']],
  ["t('vsp.view.title')", ['vsp.view.title']],
  ["t('vps.view')", ['vps.view']],
  ["[{ label: 'vps.view.tit' }, { texts: 'vps.view' }, { host: 'vps.example.org' }]", ['vps.view.tit']],
  ['<Row v-if="vps.isOn" :name="vps.name" label="vps.view.name" />', ['vps.view.name']],
  ['t(`vps.${group}.title`) + t(`vps.order.${name}`)', ['vps.order.${name}']],
  ["t(`vps.view.${isNew ? 'heading' : 'title'}`)", ['vps.view.heading']],
])('the code %s names the unknown keys %j', (source, keys) => {
  expect(unknownKeys({ 'Screen.vue': source }, languageOf('en', { 'vps.view.title': 'VPS' })).map(({ key }) => key)).toEqual(keys)
})
