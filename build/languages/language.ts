import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

/** The rules from which a language can have single texts excused. */
export type Waivable = 'address' | 'capitals' | 'contrast' | 'english' | 'fixed' | 'latin' | 'length' | 'mark' | 'match' | 'mixed' | 'shape'
export type Rule = Waivable | 'catalog' | 'code' | 'disguise' | 'exceptions' | 'form' | 'keys' | 'number' | 'placeholder' | 'provider' | 'runtime' | 'script'
export type Mark = '.' | '?' | '!' | ':'

/** A language's script, and where it departs from the rules. In a list of keys, a group stands for all of its keys. */
export interface Exceptions {
  /** Unicode's names, such as `Cyrillic`. */
  scripts: string[]
  /** Keys that it must not have: they show in English. */
  lacks?: string[]
  /** Keys that it has beyond the English ones. */
  adds?: string[]
  /** The placeholders of texts that don't have the English ones, and of added keys. */
  placeholders?: Record<string, string[]>
  /** English words and phrases that may stand in any text, in any capitals. */
  latin?: string[]
  /** Keys whose numbers may be words or left out. A wrong number is still found. */
  numbersInWords?: string[]
  /** Numbers may be written in the script's own digits. */
  ownDigits?: boolean
  /** Further endings that stand for an English closing mark; '' is no mark at all. */
  marks?: Partial<Record<Mark, string[]>>
  /** What stands before and after a quoted button, if not straight double quotes. */
  quotes?: [open: string, close: string]
  /** Characters that the language needs though the form forbids them: a joiner inside words, the ʻokina. */
  characters?: string[]
  /** The keys that a rule leaves alone. A finding names its rule in brackets. */
  waives?: Partial<Record<Waivable, string[]>>
}

export interface Language {
  code: string
  /** By namespace, as the page loads them. */
  catalogs: Record<string, Catalog>
  /** By full key, in the order of the files. */
  texts: Map<string, string>
  /** What is wrong with the files that are no catalogs, by namespace. */
  unreadable: Map<string, string>
}

export interface Catalog { [name: string]: string | Catalog }
export interface Finding { code: string; key: string; rule: Rule; problem: string }
export type Fault = [rule: Rule, problem: string]

/** A text under check. For an added key, and for English itself, `english` is the text again. */
export interface Text { key: string; text: string; english: string; exceptions: Exceptions }

export const namespaceOf = (key: string) => key.replace(/\..*/, '')
export const isListed = (key: string, list: string[] = []) => list.some((entry) => key === entry || key.startsWith(`${entry}.`))
export const countOf = (part: string, text: string) => text.split(part).length - 1
export const quoted = (parts: Iterable<string>) => [...new Set(parts)].map((part) => `"${part}"`).join(', ')

function flatten(node: unknown, key: string): [string, string][] {
  if (typeof node === 'string' && key.includes('.')) return [[key, node]]
  if (typeof node !== 'object' || node === null || Array.isArray(node)) throw new Error(`${key} is neither a text nor a group of texts`)
  return Object.entries(node).flatMap(([name, child]) => flatten(child, `${key}.${name}`))
}

/** Makes a language of the contents of its files, by namespace. */
export function parseLanguage(code: string, files: Record<string, string>): Language {
  const language: Language = { code, catalogs: {}, texts: new Map(), unreadable: new Map() }
  for (const [namespace, json] of Object.entries(files)) {
    try {
      const catalog: Catalog = JSON.parse(json)
      for (const [key, text] of flatten(catalog, namespace)) language.texts.set(key, text)
      language.catalogs[namespace] = catalog
    } catch (failure) {
      language.unreadable.set(namespace, failure instanceof Error ? failure.message : String(failure))
    }
  }
  return language
}

export function readLanguage(locales: string, code: string): Language {
  const folder = join(locales, code)
  const files = existsSync(folder) ? readdirSync(folder).filter((file) => file.endsWith('.json')) : []
  return parseLanguage(code, Object.fromEntries(files.map((file) => [file.slice(0, -'.json'.length), readFileSync(join(folder, file), 'utf8')])))
}
