import type { Portal } from '../portal'
import { websiteOf } from './service'

const block = 512

/** One file of a tar archive: its head, and its bytes in whole blocks. */
function tarEntry(name: string, content: Buffer): Buffer[] {
  const head = Buffer.alloc(block)
  const octal = (value: number, digits: number) => value.toString(8).padStart(digits, '0')
  const fields = { 0: name, 100: '0000644', 108: octal(0, 7), 116: octal(0, 7), 124: octal(content.length, 11), 136: octal(1_790_000_000, 11), 148: ' '.repeat(8), 156: '0', 257: 'ustar\x0000' }
  for (const [offset, text] of Object.entries(fields)) head.write(text, Number(offset))
  head.write(`${octal(head.reduce((sum, byte) => sum + byte, 0), 6)}\0`, 148)
  return [head, content, Buffer.alloc(-content.length & (block - 1))]
}

/** Every value of a byte, in a run that fits no block: a piece that is lost or moved changes the checksum. */
const pattern = Buffer.from(Array.from({ length: 257 }, (_, index) => index % 256))

export function backupArchive(hostname: string, mediaBytes: number): Buffer {
  return Buffer.concat([
    ...tarEntry('public_html/index.html', Buffer.from(`<h1>Welcome to ${hostname}</h1>\n`)),
    ...tarEntry('public_html/media.bin', Buffer.alloc(mediaBytes, pattern)),
    Buffer.alloc(2 * block),
  ])
}

const backups = [
  { name: 'daily.tar', size: '200 kB', mediaBytes: 200_000 },
  { name: 'before the relaunch.tar', size: '1 MB', mediaBytes: 1_000_000 },
  { name: 'monthly-full.tar', size: '10 MB', mediaBytes: 10_000_000 },
]

export function websiteBackups({ api, sample }: Portal): void {
  api.get('/websites/:id/backups', (context) => {
    const row = websiteOf(sample, context.req.param('id'))
    const kept = row.website_status === 'pending' ? [] : backups
    const wanted = context.req.query('download')
    if (wanted === undefined) return context.json(kept.map(({ name, size }) => ({ name, size })))
    const backup = kept.find(({ name }) => name === wanted)
    if (!backup) return context.json({ text: 'There is no such backup.' }, 404)
    const file = backupArchive(String(row.website_hostname), backup.mediaBytes).toString('base64')
    const answer = JSON.stringify({ file, name: `${row.website_username}-${backup.name}` })
    // As PHP writes it.
    return context.body(answer.replaceAll('/', '\\/'), 200, { 'Content-Type': 'application/json' })
  })
}
