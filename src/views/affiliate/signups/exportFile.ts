import { apiUrl } from '@/helpers/portal/apiUrl'
import { unreadable } from '@/helpers/portal/failure'
import { authHeader } from '@/helpers/portal/fetchWrapper'
import { saveFile } from '@/helpers/saveFile'
import { forThisSession } from '@/helpers/portal/session'
import type { Tab } from '../statuses'

export type Format = 'xlsx' | 'xls' | 'csv' | 'pdf'
export type Scope = Tab | 'all'

export const fileName = (disposition: string | null, format: Format): string =>
  disposition?.match(/filename="?([^";\r\n]+)/)?.[1] ?? `Vantorellix_Affiliates.${format}`

/** Outside the REST client: the answer is no JSON, and a refused export doesn't end the session. */
async function download(url: string) {
  const response = await fetch(url, { cache: 'no-store', headers: authHeader(url) })
  if (!response.ok) {
    const reason = `Download failed: ${response.status}`
    console.log(reason)
    throw new Error(reason)
  }
  const content = await response.blob()
  const disposition = response.headers.get('Content-Disposition')
  // A maintenance page or a refusal would be saved as a spreadsheet.
  if (!disposition && /^(text\/html|application\/json)/.test(content.type)) throw unreadable()
  return { content, disposition }
}

export async function exportFile(format: Format, scope: Scope): Promise<void> {
  const { content, disposition } = await forThisSession(download(apiUrl(['affiliate', 'download'], { st: scope, ex: format })))
  saveFile(content, fileName(disposition, format))
}
