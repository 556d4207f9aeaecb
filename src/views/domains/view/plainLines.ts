function textsOf(value: unknown): string[] {
  if (typeof value === 'object') return Object.values(value ?? {}).flatMap(textsOf)
  return typeof value === 'string' || typeof value === 'number' ? [String(value)] : []
}

/** A plain line for each of the registry's entries, such as its objections to a contact, in whatever form they come. */
export function plainLines(entries: unknown): string[] {
  const values = typeof entries === 'string' ? [entries] : Object.values(entries ?? {})
  return values.map((entry) => textsOf(entry).join(' ').trim()).filter((line) => line !== '')
}
