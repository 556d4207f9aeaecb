import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { checkAmong } from './check.ts'
import { exceptions, untranslated } from './exceptions.ts'
import { servedEntries } from './keys.ts'
import { unknownKeys } from './keysInCode.ts'
import { readLanguage } from './language.ts'

function readSources(root: string): Record<string, string> {
  const files = readdirSync(join(root, 'src'), { recursive: true, encoding: 'utf8' }).filter((file) => /(?<!\.test)\.(ts|vue)$/.test(file))
  return Object.fromEntries(files.map((file) => [join('src', file), readFileSync(join(root, 'src', file), 'utf8')]))
}

/** Prints what is wrong with these languages, or with all. The keys in the code and in `untranslated` are checked with English. True when nothing is. */
export function checkLanguages(root: string, codes: string[]): boolean {
  const locales = join(root, 'src/locales')
  const folders = readdirSync(locales, { withFileTypes: true }).filter((entry) => entry.isDirectory()).map(({ name }) => name)
  const english = readLanguage(locales, 'en')
  const languages = [english, ...[...new Set([...folders, ...codes])].filter((code) => code !== 'en').map((code) => readLanguage(locales, code))]
  const chosen = languages.filter(({ code }) => codes.length === 0 || codes.includes(code))
  const check = checkAmong(english, languages, untranslated)

  const failed: string[] = []
  for (const language of chosen) {
    const findings = check(language, exceptions[language.code])
    if (language === english) findings.push(...unknownKeys(readSources(root), english), ...servedEntries(untranslated, english, languages, exceptions))
    for (const { code, key, rule, problem } of findings) console.log(`${code} ${key}: ${problem} [${rule}]`)
    if (findings.length > 0) failed.push(`${language.code} (${findings.length})`)
  }
  console.log(failed.length > 0
    ? `\nFindings in ${failed.join(', ')}. docs/translating.md explains the rules.`
    : `Nothing found in ${codes.join(', ') || `${chosen.length} languages`}.`)
  return failed.length === 0
}
