const day = new Intl.DateTimeFormat('en-US', { dateStyle: 'long' })
const time = new Intl.DateTimeFormat('en-US', { hour: '2-digit', minute: '2-digit' })

/** Seconds since 1970 in local time, as in "March 7, 2024 09:05 PM". Empty without a time. */
export function formatDate(seconds: number): string {
  const date = new Date(seconds * 1000)
  // Some browsers set a narrow blank before "PM".
  return date.getTime() ? `${day.format(date)} ${time.format(date).replace(/\s/, ' ')}` : ''
}
