/** Hands a file to the customer, as a download. */
export function saveFile(content: Blob, name: string): void {
  const href = URL.createObjectURL(content)
  Object.assign(document.createElement('a'), { href, download: name }).click()
  // The browser may still ask where to put it.
  setTimeout(() => URL.revokeObjectURL(href), 60_000)
}
