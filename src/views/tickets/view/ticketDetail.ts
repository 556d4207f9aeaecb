import { unreadable } from '@/helpers/portal/failure'
import { Field, listOf, mapOf, optional, reader, type Shaped } from '@/helpers/portal/fieldsOf'
import { isYes } from '@/helpers/isYes'
import { statusCount } from '@/stores/tickets.store'

const ticket = { ticketid: '', ticketmaskid: '', ticketstatustitle: '', ticketstatusid: '', subject: '', dateline: 0, lastactivity: 0 }
export type Ticket = Shaped<typeof ticket>

const attachment = { attachmentid: '', filename: '' }
export type Attachment = Shaped<typeof attachment>

/** Only a post without the field is unrated: the portal's null is a dislike. */
const liked = new Field<boolean | null>((value) => (value === undefined ? undefined : isYes(value)), () => null)

const post = { ticketpostid: '', creator: '', fullname: '', email: '', dateline: 0, contents: '', liked, attachments: listOf(attachment) }
export type TicketPost = Shaped<typeof post>

const readFields = reader({
  ticket: optional(ticket),
  posts: listOf(post),
  st_count: listOf(statusCount),
  suppressed_email: { email: '' },
  custom_values: mapOf({ fieldvalue: '' }),
})

/** An answer without the ticket is none: its empty settings could be saved over the stored passwords. */
export function readTicketDetail(answer: unknown) {
  const detail = readFields(answer)
  if (!detail.ticket) throw unreadable()
  return { ...detail, ticket: detail.ticket }
}

export type TicketDetail = ReturnType<typeof readTicketDetail>
