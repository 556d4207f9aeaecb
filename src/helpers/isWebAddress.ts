/** What the portal answers is followed to web pages only: other addresses could run as a script. */
export const isWebAddress = (address = ''): boolean => /^https?:\/\//i.test(address)
