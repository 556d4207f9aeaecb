import { type Ref, watchEffect } from 'vue'

/**
 * The page runs left to right in every language, so a right-to-left text must bring its own direction along, or its closing
 * mark and its Latin names land at the wrong end. Invisible marks do that wherever a text goes: also into a tooltip, an
 * option or a field's placeholder, which no markup reaches.
 */
const rightToLeftLetter = /[\p{Script=Hebrew}\p{Script=Arabic}]/u

/** A placeholder or a price, with the signs that belong to it: "#{id}", "{symbol}{cost}", "$1.00". */
const value = /[$#]?(?:\{\w+\})+%?|\$\d+(?:\.\d+)?/.source
/** What is read as one piece, in a direction of its own: "VPS {id}", "{module} {id}". */
const piece = new RegExp(`(?:[A-Za-z][\\w-]* )*(?:${value})(?: (?:${value}))*`, 'g')

const ownDirection = (text: string) => `\u2068${text}\u2069`
/** The marks outside the isolate join it to a right-to-left neighbour, and tell its direction to the line around it. */
const rightToLeft = (text: string) => `\u200F\u2067${text}\u2069\u200F`

function markLine(line: string): string {
  return rightToLeftLetter.test(line) ? rightToLeft(line.replace(piece, ownDirection)) : line
}

/** A catalog whose right-to-left texts keep their order. All other texts stay as they are. */
export function withDirectionMarks(catalog: unknown): unknown {
  // A direction ends with its line, and each form for a count is shown alone.
  if (typeof catalog === 'string') return catalog.split(/(\n| \| )/).map(markLine).join('')
  return Object.fromEntries(Object.entries(catalog ?? {}).map(([name, entry]) => [name, withDirectionMarks(entry)]))
}

/** For a text that leaves the page. */
export const withoutDirectionMarks = (text: string) => text.replace(/[\u200F\u2067-\u2069]/g, '')

/** A host name that is copied out of a sentence would take the marks along, unseen, into a form or a terminal. */
function copyWithoutMarks(event: ClipboardEvent): void {
  const selected = String(getSelection())
  const plain = withoutDirectionMarks(selected)
  if (plain === selected) return
  event.clipboardData?.setData('text/plain', plain)
  event.preventDefault()
}

/** Kurdish is Sorani here, in Arabic letters. The platform takes its code for Kurmanji, in Latin ones. */
export const platformCode = (locale: string) => (locale === 'ku' ? 'ckb' : locale)
export const isRightToLeft = (locale: string) => ['Hebr', 'Arab'].includes(new Intl.Locale(platformCode(locale)).maximize().script ?? '')

/**
 * Names the page's language, by which browsers choose fonts and voices and the styles their line height. Lets the styles turn
 * the lines that are joined from several texts, and keeps the marks off the clipboard.
 */
export function followLanguage(locale: Ref<string>): void {
  watchEffect(() => {
    document.documentElement.lang = platformCode(locale.value)
    document.body.classList.toggle('right-to-left-texts', isRightToLeft(locale.value))
  })
  document.addEventListener('copy', copyWithoutMarks)
}
