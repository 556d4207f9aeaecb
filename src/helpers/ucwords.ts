/** Capitalises the first letter of every word and leaves the rest as it is; an underscore belongs to its word. */
export function ucwords(str: string): string {
  if (typeof str !== 'string') throw new TypeError('ucwords expects a string parameter')
  return str.replace(/\b[a-z]/g, (letter) => letter.toUpperCase())
}
