/** The API sends some collections as a list and at other times as a map. Anything else counts as empty. */
export function entriesOf<T>(collection: readonly T[] | Record<string, T> | null | undefined): T[] {
  return typeof collection === 'object' && collection !== null ? Object.values(collection) : []
}
