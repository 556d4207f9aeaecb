import { type Finding, type Language, namespaceOf } from './language.ts'

const hole = /\$\{(?:[^{}]|\{[^{}]*\})*\}/g
/** Words joined by dots: as a string or template, perhaps right inside `t(`, or as the value of a plain attribute. */
const literal = new RegExp(`(?<call>\\bt\\(\\s*)?(?<quote>['\`]|(?<=\\s(?!v-)[a-z-]+=)")(?<name>(?:[\\w.]|${hole.source})+)\\k<quote>`, 'g')

/** The names that a template gives where it chooses between two strings; what else it fills in stays open. */
function choicesOf(name: string): string[] {
  const [choice, ...words] = /\$\{[^{}?]*\? '([\w.]*)' : '([\w.]*)'\}/.exec(name) ?? []
  return choice ? words.flatMap((word) => choicesOf(name.replace(choice, word))) : [name]
}

/**
 * Finds the keys that source files name and English lacks. A key is whatever `t` is called with, and any other string that starts with
 * a namespace, as in a table of columns; such a one may also name a group. A template must fit at least one key.
 */
export function unknownKeys(sources: Record<string, string>, english: Language): Finding[] {
  const keys = [...english.texts.keys()]
  const exists = (name: string, mayBeGroup: boolean) => {
    const pattern = new RegExp(`^${name.split(hole).map((part) => part.replaceAll('.', '\\.')).join('[\\w.]*')}${mayBeGroup ? '(\\b|(?<=\\.))' : '$'}`)
    return english.texts.has(name) || keys.some((key) => pattern.test(key))
  }

  const findings: Finding[] = []
  for (const [file, source] of Object.entries(sources)) {
    for (const { groups: { call, name = '' } = {}, index } of source.matchAll(literal)) {
      const isKey = name.includes('.') && Object.hasOwn(english.catalogs, namespaceOf(name)) && !/\.(example|json)\b/.test(name)
      if (!call && !isKey) continue
      for (const key of choicesOf(name).filter((choice) => !exists(choice, !call))) {
        findings.push({ code: english.code, key, rule: 'code', problem: `is missing, but ${file}:${source.slice(0, index).split('\n').length} names it` })
      }
    }
  }
  return findings
}
