/** Payment pages lead back to these real paths, while the page's routes stand behind the "#" of its root. */
export const paymentReturn = /^\/(pay\/[^/]+\/[^/]+\/done|payment_success)$/
