function textsOf(value: unknown): string[] {
  if (typeof value === 'object') return Object.values(value ?? {}).flatMap(textsOf)
  return typeof value === 'string' || typeof value === 'number' ? [String(value)] : []
}

/** A plain line for each of the registry's objections, in whatever form they come. */
export function contactErrors(errors: unknown): string[] {
  const entries = typeof errors === 'string' ? [errors] : Object.values(errors ?? {})
  return entries.map((entry) => textsOf(entry).join(' ').trim()).filter((line) => line !== '')
}
