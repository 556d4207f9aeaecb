import { unreadable } from '@/helpers/portal/failure'

/** How the answer's field with the archive begins. */
const opening = /"file"\s*:\s*"/

/** So many characters are decoded within a few milliseconds. */
const pieceLength = 2 ** 20

/** In JSON, PHP writes a slash as "\/". Line breaks belong to some forms of Base64, but not to the bytes. */
const escapes = /\\(?:[nr]|(?=\/))/g

/** Lets the window draw and react. A timer would take a second and more while the window is hidden. */
function pause(): Promise<void> {
  const { port1, port2 } = new MessageChannel()
  return new Promise((resolve) => {
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })
}

function decode(base64: string): Blob {
  let text: string
  try {
    text = atob(base64)
  } catch {
    throw unreadable()
  }
  // A plain loop: `Uint8Array.from` takes many times as long.
  const bytes = new Uint8Array(text.length)
  for (let index = 0; index < text.length; index++) bytes[index] = text.charCodeAt(index)
  return new Blob([bytes])
}

/**
 * Takes the archive out of a backup's answer, part by part while it arrives, and gives back the rest of the answer. Read whole, an
 * archive from 400 MB on would be longer than any text can be.
 */
export async function takeArchive(response: Response, take: (part: Blob) => void): Promise<Response> {
  if (!response.body) return response
  const chunks = response.body.pipeThrough(new TextDecoderStream()).getReader()
  /** What has arrived and isn't dealt with yet. */
  let text = ''
  let isMore = true
  async function readOn(): Promise<void> {
    const { done, value = '' } = await chunks.read()
    text += value
    isMore = !done
  }

  let start = null
  while (!start && isMore) {
    await readOn()
    start = opening.exec(text)
  }
  const head = start ? text.slice(0, start.index + start[0].length) : text
  text = text.slice(head.length)

  for (let isWithin = start !== null; isWithin;) {
    while (isMore && text.length < pieceLength) await readOn()
    const end = text.indexOf('"')
    isWithin = end < 0 && isMore
    const base64 = (end < 0 ? text : text.slice(0, end)).replace(escapes, '')
    // Four characters make three bytes. While more is to come, one stays behind: it may be half of an escape.
    const length = isWithin ? (base64.length - 1) & ~3 : base64.length
    take(decode(base64.slice(0, length)))
    text = end < 0 ? base64.slice(length) : text.slice(end)
    await pause()
  }
  while (isMore) await readOn()
  return new Response(head + text, response)
}
