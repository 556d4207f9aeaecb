/** What stands in a field, and where the caret is. */
export interface Typed {
  text: string
  caret: number
}

/** Formats the digits of a text; the caret stays behind the same digit. `deleting` tells that the text has just got shorter. */
export type Format = (text: string, caret: number, deleting?: boolean) => Typed

const digitsOf = (text: string) => text.replace(/\D/g, '')

const format = (split: RegExp, separator: string, separatorsBefore: (digits: number) => number): Format =>
  (text, caret, deleting = false) => {
    const formatted = (digitsOf(text).match(split) ?? []).join(separator)
    const before = digitsOf(text.slice(0, caret)).length
    // While deleting it stops before the separator: behind it, the next press would only take the separator again.
    const separators = separatorsBefore(deleting ? before - 1 : before)
    return { text: formatted, caret: Math.min(before + separators, formatted.length) }
  }

/** A card number in groups of four, as it is printed on the card. */
export const formatCardNum = format(/\d{1,4}/g, '-', (digits) => Math.max(0, Math.floor(digits / 4)))

/** An expiry date as MM/YYYY. */
export const formatExpDate = format(/^\d{1,2}|\d{1,5}/g, '/', (digits) => (digits >= 2 ? 1 : 0))

/** Cards name their year by two digits: 04/29 is 04/2029. */
export const withFullYear = (date: string): string => date.replace(/^(\d\d)\/(\d\d)$/, '$1/20$2')

/** For a field's input event: formats what stands in the field and returns it. */
export function formatTyped(event: Event, format: Format): string {
  const field = event.target
  if (!(field instanceof HTMLInputElement)) return ''
  // Written anew while they are composed, digits would double.
  if (event instanceof InputEvent && event.isComposing) return field.value
  const deleting = event instanceof InputEvent && event.inputType.startsWith('delete')
  const { text, caret } = format(field.value, field.selectionStart ?? field.value.length, deleting)
  if (text !== field.value) field.value = text
  field.setSelectionRange(caret, caret)
  return text
}
