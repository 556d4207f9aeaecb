import { disguisesAmong } from './disguise.ts'
import { fixedFaults, isFixed, matchFaults } from './fixed.ts'
import { formFaults, markFaults, shapeFaults } from './form.ts'
import { keyFaults, staleExceptions } from './keys.ts'
import { type Exceptions, type Fault, type Finding, isListed, type Language, type Rule } from './language.ts'
import { lettersOf } from './letters.ts'
import { contrastFaults, lengthFaults } from './meaning.ts'
import { placeholderFaults, runtimeOf } from './messages.ts'
import { numberFaults } from './numbers.ts'

function* textFaults(language: Language, english: Language, exceptions: Exceptions): Generator<[key: string, ...Fault]> {
  const runtimeFaults = runtimeOf(language)
  const letterFaults = lettersOf(exceptions)
  for (const [key, text] of language.texts) {
    const isAdded = !english.texts.has(key)
    if (isAdded && !exceptions.adds?.includes(key)) continue
    // An added key has no English text to follow, and no placeholders but those that its exception names.
    const subject = { key, text, english: english.texts.get(key) ?? text, exceptions }
    const faults = [...placeholderFaults(isAdded ? { ...subject, english: '' } : subject)]
    if (faults.length === 0) faults.push(...runtimeFaults(subject))
    faults.push(...formFaults(subject))
    if (!isFixed(key) || text !== subject.english) faults.push(...letterFaults(subject))
    if (text && !isAdded) faults.push(...markFaults(subject), ...shapeFaults(subject), ...numberFaults(subject), ...fixedFaults(subject))
    for (const fault of faults) yield [key, ...fault]
  }
}

/** Gives the check of one language. It is held against English and, for copied texts, against all of `languages`. */
export function checkAmong(english: Language, languages: Language[], untranslated: string[] = []): (language: Language, exceptions?: Exceptions) => Finding[] {
  const disguiseFaults = disguisesAmong(english, languages)

  return (language, exceptions) => {
    const { code } = language
    if (!exceptions) return [{ code, key: '*', rule: 'exceptions', problem: 'has no entry in build/languages/exceptions.ts, which names its script' }]
    const waives: Partial<Record<Rule, string[]>> = exceptions.waives ?? {}
    return [
      ...staleExceptions(english, exceptions),
      ...keyFaults(language, english, exceptions, untranslated),
      ...textFaults(language, english, exceptions),
      ...matchFaults(language, exceptions),
      ...contrastFaults(language),
      ...lengthFaults(language, english),
      ...(language === english ? [] : disguiseFaults(language, exceptions)),
    ].filter(([key, rule]) => !isListed(key, waives[rule])).map(([key, rule, problem]) => ({ code, key, rule, problem }))
  }
}
