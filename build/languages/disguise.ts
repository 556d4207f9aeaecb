import { isFixed } from './fixed.ts'
import { type Exceptions, type Fault, isListed, type Language, namespaceOf } from './language.ts'
import { essence, wordsOf } from './letters.ts'

/** No language has so many words in a row in common with English, nor a whole text of so many. */
const [WORDS_IN_A_ROW, WORDS_IN_ALL] = [5, 4]
const neverEnglish = ['validation', 'backups.list', 'backups.order.title']

/**
 * Which texts are compared, by their English words without names, and the share of them that may be equal in a whole language and
 * in one catalog. Languages rich in loanwords keep many English labels; sister languages agree in most labels, but part in sentences.
 */
const limits = {
  english: { words: 1, language: 0.18, catalog: 0.5 },
  other: { words: 8, language: 0.5, catalog: 0.85 },
}
/** Fewer texts than these may agree by chance. */
const SMALLEST_SAMPLE = 8

/** The English words that were left in a text: a whole sentence but for one word, or some in a row. */
function englishIn(text: string, english: string[]): string | undefined {
  if (english.length < WORDS_IN_A_ROW) return
  const own = wordsOf(text)
  if (english.length > WORDS_IN_A_ROW && english.filter((word) => !own.includes(word)).length <= 1) return english.join(' ')
  const runs = english.slice(WORDS_IN_A_ROW - 1).map((_, start) => english.slice(start, start + WORDS_IN_A_ROW).join(' '))
  return runs.find((run) => ` ${own.join(' ')} `.includes(` ${run} `))
}

/** Gives the rule that finds English, or another of these languages, under a language's name. */
export function disguisesAmong(english: Language, languages: Language[]) {
  const englishWords = new Map([...english.texts].map(([key, text]) => [key, isFixed(key) ? [] : wordsOf(text)]))
  // A text that English repeats in a catalog counts once.
  const distinct = [...new Map([...english.texts].map(([key, text]) => [`${namespaceOf(key)} ${text}`, key])).values()]
  const sampleOf = (words: number) => distinct.filter((key) => (englishWords.get(key) ?? []).length >= words)
  const essencesOf = ({ texts }: Language, keys: string[]) => new Map(keys.map((key) => [key, essence(texts.get(key) ?? '')]))
  const samples = { english: sampleOf(limits.english.words), other: sampleOf(limits.other.words) }
  const others = languages.filter((language) => language !== english).map((language) => ({ code: language.code, essences: essencesOf(language, samples.other) }))
  const inEnglish = essencesOf(english, [...english.texts.keys()])

  return function* (language: Language, { waives }: Exceptions): Generator<[key: string, ...Fault]> {
    const own = essencesOf(language, [...language.texts.keys()])
    for (const [key, words] of englishWords) {
      const isCopy = own.get(key) === inEnglish.get(key) && (words.length >= WORDS_IN_ALL || isListed(key, neverEnglish))
      const left = englishIn(language.texts.get(key) ?? '', words)
      if (isCopy) yield [key, 'english', 'is the English text: translate it']
      else if (left) yield [key, 'english', `keeps the English words "${left}": translate them`]
    }
    const written = (keys: string[]) => keys.filter((key) => own.get(key) && !isListed(key, waives?.english))
    yield* shareFaults(written(samples.english), (key) => own.get(key) === inEnglish.get(key), english.code, limits.english)
    const sentences = written(samples.other)
    for (const { code, essences } of others) {
      if (code !== language.code) yield* shareFaults(sentences, (key) => own.get(key) === essences.get(key), code, limits.other)
    }
  }
}

function* shareFaults(sample: string[], isEqual: (key: string) => boolean, code: string, limit: typeof limits.other): Generator<[key: string, ...Fault]> {
  const equal = sample.filter(isEqual)
  if (equal.length === 0) return
  const excess = (same: string[], all: string[], share: number) => all.length >= SMALLEST_SAMPLE && same.length > all.length * share
    && `${same.length} of ${all.length} texts equal those of "${code}", such as ${same.slice(0, 3).join(', ')}: write them in the language itself`

  const whole = excess(equal, sample, limit.language)
  if (whole) return yield ['*', 'disguise', whole]
  for (const namespace of new Set(equal.map(namespaceOf))) {
    const within = (keys: string[]) => keys.filter((key) => key.startsWith(`${namespace}.`))
    const part = excess(within(equal), within(sample), limit.catalog)
    if (part) yield [namespace, 'disguise', part]
  }
}
