/** Puts a text on the clipboard, and says whether that worked: browsers offer it to secure pages only, and may refuse. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return false
  }
}
