import { type Fault, isListed, type Text } from './language.ts'
import { withoutPlaceholders } from './messages.ts'

/** Unicode keeps the ten digits of a script in a row, from zero. */
function valueOf(digit: string): string {
  const point = digit.codePointAt(0) ?? 0
  let first = point
  while (/\p{Nd}/u.test(String.fromCodePoint(first - 1))) first--
  return String((point - first) % 10)
}

function numbersOf(text: string): number[] {
  const western = withoutPlaceholders(text).replace(/(?![0-9])\p{Nd}/gu, valueOf)
  return (western.replace(/2FA|2-Factor|IPv[46]/g, ' ').match(/\d+([.,٫]\d+)?/g) ?? []).map((number) => Number(number.replace(/[,٫]/, '.')))
}

/** What English says in words, a language may say in digits. A 1 hides in every "a", "per" and "every". */
const spelled = (english: string) => [1, ...(/\b(two|double|2FA|2-Factor)\b/i.test(english) ? [2] : []), ...(/\bcouple\b/.test(english) ? [2, 3] : [])]

/** Few languages can say "Last 1 Year" with its number. */
const impliedNumbers = ['tickets.list.last1Year']

export function* numberFaults({ key, text, english, exceptions }: Text): Generator<Fault> {
  const digit = /(?![0-9])\p{Nd}/u.exec(text)?.[0]
  if (digit && !exceptions.ownDigits) yield ['number', `has the digit "${digit}": numbers are written in Western digits`]

  const [wanted, found] = [numbersOf(english), numbersOf(text)]
  const added = found.filter((number) => !wanted.includes(number) && !spelled(english).includes(number))
  const lost = wanted.filter((number) => !found.includes(number))
  if (added.length > 0) yield ['number', `has ${added.join(' and ')}, English has ${wanted.join(' and ') || 'no number'}`]
  else if (lost.length > 0 && !impliedNumbers.includes(key) && !isListed(key, exceptions.numbersInWords)) yield ['number', `lacks ${lost.join(' and ')} in digits`]
}
