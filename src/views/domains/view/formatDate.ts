/** A date of the portal as in "January 5, 2026", in every language; empty when it can't be read. */
export function formatDate(value: string): string {
  if (!/^\d{4}-\d\d-\d\d/.test(value)) return ''
  const iso = value.trim().replace(' ', 'T')
  // A bare day would be read as UTC, and so be the day before in the Americas.
  const date = new Date(iso.includes('T') ? iso : `${iso}T00:00`)
  return Number.isNaN(date.getTime()) ? '' : date.toLocaleDateString('en-US', { dateStyle: 'long' })
}
