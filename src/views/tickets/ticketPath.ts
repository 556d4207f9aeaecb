/** The route of a ticket's thread. */
export const ticketPath = (id: string): string => `/tickets/${encodeURIComponent(id)}`
