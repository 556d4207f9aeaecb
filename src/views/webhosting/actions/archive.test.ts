import { expect, test } from 'vitest'
import { takeArchive } from './archive'

const content = Buffer.from(Array.from({ length: 3_000_001 }, (_, index) => (index * index) % 257))
const base64 = content.toString('base64')
const php = (answer: object) => JSON.stringify(answer).replaceAll('/', '\\/')

/** Arrives in pieces of this length, so that every kind of border is met. */
function responseOf(text: string, length: number) {
  const bytes = new TextEncoder().encode(text)
  let start = 0
  return new Response(new ReadableStream({
    pull(stream) {
      if (start >= bytes.length) return stream.close()
      stream.enqueue(bytes.slice(start, start += length))
    },
  }), { headers: { 'Content-Type': 'application/json' } })
}

async function take(response: Response) {
  const parts: Blob[] = []
  const rest = await takeArchive(response, (part) => parts.push(part))
  return { rest: await rest.text(), saved: Buffer.from(await new Blob(parts).arrayBuffer()) }
}

test.each([
  ['as PHP writes it', php({ file: base64, name: 'ä/b.tar' }), '{"file":"","name":"ä\\/b.tar"}', 4099],
  ['with its name first', JSON.stringify({ name: 'ä.tar', file: base64 }, null, 1), '{\n "name": "ä.tar",\n "file": ""\n}', 65_536],
  ['in lines', php({ file: base64.replace(/.{76}/g, '$&\r\n') }), '{"file":""}', 1001],
  ['at once', php({ file: base64 }), '{"file":""}', Infinity],
])('an archive %s arrives whole', async (_, answer, rest, length) => {
  const taken = await take(responseOf(answer, length))
  expect(taken.rest).toBe(rest)
  expect(taken.saved.equals(content)).toBe(true)
})

test('an answer without an archive stays as it is', async () => {
  expect(await take(Response.json({ text: 'The "file" is gone.' }))).toMatchObject({ rest: '{"text":"The \\"file\\" is gone."}', saved: Buffer.alloc(0) })
})

test('what is no Base64, or ends too early, is no archive', async () => {
  await expect(take(Response.json({ file: '%%%' }))).rejects.toThrow(SyntaxError)
  const { rest } = await take(responseOf(php({ file: base64 }).slice(0, 2_500_000), 65_536))
  expect(() => JSON.parse(rest)).toThrow(SyntaxError)
})

test('the window gets its turn while a large archive is decoded', async () => {
  let turns = 0
  const count = () => { turns++; counter = setImmediate(count) }
  let counter = setImmediate(count)
  await take(responseOf(php({ file: base64 }), 65_536))
  clearImmediate(counter)
  expect(turns).toBeGreaterThanOrEqual(3)
})
