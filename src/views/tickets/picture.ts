import { escapeHtml } from '@/helpers/portal/safeHtml'

export interface TicketUpload {
  name: string
  /** The file's bytes in Base64. */
  content: string
  type: string
}

/** A chosen file. Its name and its content are one value, so that nothing is sent but what is shown. */
export interface Picture {
  name: string
  /** Null when the file can't be read. */
  dataUrl: Promise<string | null>
}

/** Starts reading at once: by the time that the text is written, the file may have been moved. */
export function readPicture(file: File): Picture {
  const reader = new FileReader()
  const dataUrl = new Promise<string | null>((resolve) => {
    reader.onloadend = () => resolve(typeof reader.result === 'string' ? reader.result : null)
  })
  reader.readAsDataURL(file)
  return { name: file.name, dataUrl }
}

const getRawBase64 = (dataUrl: string) => dataUrl.replace(/^[^,]*,?/, '')
const getRawType = (dataUrl: string) => dataUrl.match(/^data:([^;]*)/)?.[1] ?? ''

/** Waits for the picture, and rejects when it can't be read. */
export async function attachmentsOf(picture: Picture | null): Promise<TicketUpload[]> {
  if (!picture) return []
  const dataUrl = await picture.dataUrl
  if (dataUrl === null) throw new Error(`The file ${escapeHtml(picture.name)} can't be read, so nothing was sent. Please choose it again.`)
  return [{ name: picture.name, content: getRawBase64(dataUrl), type: getRawType(dataUrl) }]
}
