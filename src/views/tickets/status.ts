export interface StatusLook {
  icon: string
  /** One of the kit's hues. */
  colour: string
}

export const closedLook: StatusLook = { icon: 'far fa-envelope', colour: 'danger' }

const looks = new Map<string, StatusLook>([
  ['Open', { icon: 'far fa-envelope-open', colour: 'success' }],
  ['On Hold', { icon: 'fas fa-pause', colour: 'warning' }],
  ['In Progress', { icon: 'fas fa-hourglass-half', colour: 'secondary' }],
  ['Closed', closedLook],
])

export const statusLook = (title: string): StatusLook | undefined => looks.get(title)

const badges: Record<number, string> = { 4: 'text-bg-primary', 5: 'text-bg-warning', 6: 'text-bg-danger', 7: 'text-bg-success' }

/** A search names the status by its id alone. */
export const ticketStatusClass = (id: number): string => badges[id] ?? 'text-body'
