/** Each begins a line, and ends it. */
const lines = 'br, p, div, li, dt, dd, tr, pre, blockquote, section, article, header, footer, h1, h2, h3, h4, h5, h6'

/** What markup says, without its tags: each of its lines is one, and blanks between them are gone. */
export function textOf(markup: string): string {
  if (!/[<&]/.test(markup)) return markup
  const { body } = new DOMParser().parseFromString(markup.replaceAll(/\s+/g, ' '), 'text/html')
  for (const element of body.querySelectorAll('script, style')) element.remove()
  for (const line of body.querySelectorAll(lines)) {
    line.before('\n')
    line.after('\n')
  }
  for (const cell of body.querySelectorAll('td, th')) cell.after(' ')
  return body.textContent.replaceAll(/\s*\n\s*/g, '\n').trim()
}
