import { countOf, type Fault, type Mark, namespaceOf, type Text } from './language.ts'

const codePoint = (character: string) => `U+${character.codePointAt(0)?.toString(16).toUpperCase().padStart(4, '0')}`

/** Thai and Lao letters that can be pieced together from others, also around a tone mark. */
const lookAlikes: [pattern: RegExp, letter: string][] = [
  [/\u0E40\u0E40/, '\u0E41'],
  [/\u0E4D[\u0E48-\u0E4B]?\u0E32/, '\u0E33'],
  [/\u0EC0\u0EC0/, '\u0EC1'],
  [/\u0ECD[\u0EC8-\u0ECB]?\u0EB2/, '\u0EB3'],
]

/** What holds for every text, English ones too. */
export function* formFaults({ text, english, exceptions: { characters = [] } }: Text): Generator<Fault> {
  if ((text === '') !== (english === '')) yield ['form', text ? 'must stay empty, as in English' : 'is empty']
  if (text !== text.normalize('NFC')) yield ['form', 'is not in Unicode NFC']
  if (/^\s|\s$| \n|\n /.test(text)) yield ['form', 'has a blank at its start or end']
  if (text.includes('  ')) yield ['form', 'has a double blank']
  if (countOf('\n', text) !== countOf('\n', english)) yield ['form', `has ${countOf('\n', text)} line breaks, English ${countOf('\n', english)}`]
  if (text.includes('…')) yield ['form', 'has "…": an ellipsis is three full stops']

  const doubled = /(\p{M})\p{M}*\1/u.exec(text)
  if (doubled?.[1]) yield ['form', `has the mark ${codePoint(doubled[1])} twice on one letter, after "${text.slice(0, doubled.index).slice(-12)}": write it once`]
  const repeated = /(.{4,}?)\1\1/u.exec(text)?.[1]
  if (repeated) yield ['form', `repeats "${repeated}" over and over`]
  for (const [pattern, letter] of lookAlikes) {
    const found = pattern.exec(text)?.[0]
    if (found) yield ['form', `has "${found}", which only looks like "${letter}" (${codePoint(letter)}), so that no search finds it: write that letter`]
  }

  const markup = /<\/?[a-z][^<>]*>|&#?\w+;/i.exec(text)?.[0] ?? ['<', '>', '&'].find((sign) => countOf(sign, text) > countOf(sign, english))
  if (markup) yield ['form', `has "${markup}": no markup, and no <, > or & but where English has it`]

  for (const { 0: character, index } of text.matchAll(/(?![ \n])[\s\p{C}\p{Default_Ignorable_Code_Point}\uFFFD]/gu)) {
    // An ending may follow a placeholder.
    const isInsideWord = /^[\p{L}\p{M}\p{Nd}}].[\p{L}\p{M}]$/u.test(text.slice(index - 1, index + 2))
    if (!(isInsideWord && characters.includes(character))) yield ['form', `has the invisible or broken character ${codePoint(character)} after "${text.slice(0, index).slice(-12)}"`]
  }

  // A pair of single quotation marks is no apostrophe.
  const apostrophe = text.replace(/(?<!\p{L})[‘‚][^‘’]+[‘’]/gu, '').match(/[‘’ʼʻ´`′]/g)?.find((character) => !characters.includes(character))
  if (apostrophe) yield ['form', `has ${apostrophe} (${codePoint(apostrophe)}): the apostrophe is the ASCII one`]
}

const endings: Record<Mark, string[]> = {
  '.': ['.', '。', '।', '۔', '።', '។', '။', '։'],
  '?': ['?', '？', '؟', '፧'],
  '!': ['!', '！'],
  ':': [':', '：', '៖', '፦'],
}
const marks: Mark[] = ['.', '?', '!', ':']
const allEndings = Object.values(endings).flat()
const endingOf = (text: string) => (text.endsWith('...') ? '...' : allEndings.find((ending) => text.endsWith(ending)) ?? '')

/** A link or a path goes on with these sentences, so grammar decides how they end; "QS NO." ends in an abbreviation. */
const openEnded = [
  'affiliate.faqPage.a11_reviewTos', 'affiliate.faqPage.a12_line3', 'affiliate.faqPage.a13', 'login.agreeToTos', 'quickservers.order.qsNo',
  'tickets.view.emailDisabled', 'vps.view.reinstallNote', 'vps.vnc.remoteDesktopNote',
]

export function* markFaults({ key, text, english, exceptions }: Text): Generator<Fault> {
  if (openEnded.includes(key)) return
  const wanted = endingOf(english)
  const mark = marks.find((candidate) => candidate === wanted)
  const allowed = mark ? [...endings[mark], ...exceptions.marks?.[mark] ?? []] : [wanted]
  // A short label may end in an abbreviation: "Port-Nr."
  if (wanted === '' && english.split(' ').length <= 4 && namespaceOf(key) !== 'validation') allowed.push('.')
  const fits = (candidate: string) => allowed.some((ending) => ending === endingOf(candidate) || (!['', ...allEndings].includes(ending) && candidate.endsWith(ending)))
  if (fits(text) || fits(text.replace(/["“”»」)）]$/, ''))) return
  yield ['mark', wanted ? `must end with "${wanted}" in its script's form, as English does` : `ends with "${endingOf(text)}", English with no mark`]
}

/** What a screen joins to a text, or a reader looks for in it: where English has the pattern, so has every language. */
const keptShapes: [pattern: RegExp, demand: string][] = [
  [/^\//, 'start with the slash'],
  [new RegExp(`^[${endings['.'].join('')}:]`), 'start with a full stop: it follows a link'],
  [/ -> /, 'keep " -> "'],
  [/#\{(id|number)\}/, 'keep "#" before its placeholder'],
  [/\{symbol\}\{cost\}/, 'keep {symbol}{cost} together: they are one price'],
  [/\{module\} \{id\}/, 'keep "{module} {id}" side by side'],
]

const shapesOfKeys: [keys: RegExp, pattern: RegExp, demand: string][] = [
  [/^affiliate\.(attention|earnDescription)$/, /\}$/, 'end with its placeholder: the screen goes on from there'],
  [/^domains\.view\.(nextInvoiceDate|expireDate|whoisPrivacyIs|domainStatus)$/, /[:：՝։៖፦] ?\{\w+\}$/, 'end with a colon and its placeholder'],
  [/^login\.atLeast/, /^(?!\p{Lu})/u, 'start in lower case: it continues login.passwordMustHave'],
  [/^login\.oauth\.signIn$/, /^OAuth.*(: |：)\{provider\}$/, 'start with "OAuth" and end with ": {provider}"'],
  // Hebrew abbreviates with a double quote between letters.
  [/^(login|validation)\./, /^([^"“”„«»「」]|(?<=\p{sc=Hebrew})"(?=\p{sc=Hebrew}))*$/u, 'have no quotation marks'],
  [/^dns\.(\w+\.title|manager\.dnsServers)$/, /DNS/, 'hold "DNS"'],
  [/^dns\.(?!\w+\.title$|manager\.dnsServers$)/, /^(?!.*DNS)/, 'do without "DNS", as English does'],
  [/^validation\./, /^\P{Nd}*$/u, 'have no digit'],
]

export function* shapeFaults({ key, text, english }: Text): Generator<Fault> {
  const lost = (pattern: RegExp) => pattern.test(english) && !pattern.test(text)
  // A placeholder that a language may drop takes its "#" along, and one dropped by mistake is told by its own rule.
  const isDropped = (pattern: RegExp) => pattern.source.includes('\\{') && !text.includes('{')
  for (const [pattern, demand] of keptShapes) if (lost(pattern) && !isDropped(pattern)) yield ['shape', `must ${demand}`]
  for (const [keys, pattern, demand] of shapesOfKeys) if (keys.test(key) && !pattern.test(text)) yield ['shape', `must ${demand}`]
}
