/** Payment pages lead back to these addresses: a web server answers them with the page itself. */
export const isPagePath = (path: string) => /^\/(pay\/[^/]+\/[^/]+\/done|payment_success)$/.test(path)
