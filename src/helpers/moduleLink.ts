const segments = new Map([['quickservers', 'qs'], ['webhosting', 'websites']])

/** The first path segment of a service type's screens and API resources. */
export function moduleLink(str: string): string {
  if (typeof str !== 'string') throw new TypeError('moduleLinks expects a string parameter')
  return segments.get(str) ?? str
}
