/** In the desktop shell the page comes from files: it has neither a web address nor cookies, its own or the portal's. */
export const isPackaged = location.protocol === 'file:'
