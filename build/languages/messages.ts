import { createI18n } from 'vue-i18n'
import { countOf, type Fault, type Language, type Text } from './language.ts'

const PLURAL = 'dashboard.serviceCount'
const AT_SIGN = "{'@'}"

const placeholdersOf = (text: string) => text.match(/\{[^{}]*\}/g) ?? []
const inOrder = (placeholders: string[]) => placeholders.toSorted().join(' ') || 'none'
export const withoutPlaceholders = (text: string) => text.replace(/\{[^{}]*\}/g, ' ')

export function* placeholderFaults({ key, text, english, exceptions }: Text): Generator<Fault> {
  const wanted = inOrder(exceptions.placeholders?.[key]?.map((name) => `{${name}}`) ?? placeholdersOf(english))
  const found = inOrder(placeholdersOf(text))
  const rest = withoutPlaceholders(text)
  if (rest.includes('@')) yield ['placeholder', `an at-sign is written ${AT_SIGN}`]
  else if (/[{}]/.test(rest)) yield ['placeholder', 'has a brace that belongs to no placeholder']
  else if (found !== wanted) yield ['placeholder', `has the placeholders ${found}, but needs ${wanted}`]

  if (key !== PLURAL) {
    if (text.includes('|')) yield ['placeholder', 'has a "|", which would cut it into plural forms']
  } else if (countOf('|', text) !== 2 || text.split(' | ').map((form) => countOf('{count}', form)).join() !== '0,1,1') {
    yield ['placeholder', 'needs three forms joined by " | " (none, one, any other number), with {count} in the second and third']
  }
}

/** Gives the rule that shows a text with the page's own runtime: it must come out as written, with its values filled in. */
export function runtimeOf({ code, catalogs }: Language): (text: Text) => Generator<Fault> {
  const { t } = createI18n({ legacy: false, locale: code, messages: { [code]: catalogs }, missingWarn: false, fallbackWarn: false, warnHtmlMessage: false }).global

  return function* ({ key, text }) {
    const forms = key === PLURAL ? text.split(' | ') : [text]
    const names = placeholdersOf(text).map((placeholder) => placeholder.slice(1, -1))
    for (const [count, form] of forms.entries()) {
      const values: Record<string, unknown> = { ...Object.fromEntries(names.map((name) => [name, name.toUpperCase()])), count }
      const wanted = form.replaceAll(AT_SIGN, '@').replace(/\{(\w+)\}/g, (_, name: string) => String(values[name]))
      try {
        const shown = t(key, values)
        if (shown !== wanted || /[{}]/.test(shown)) yield ['runtime', `would show as "${shown}"`]
      } catch (failure) {
        yield ['runtime', `can't be shown: ${String(failure).split('\n')[0]}`]
      }
    }
  }
}
