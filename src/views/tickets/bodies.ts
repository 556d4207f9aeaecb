import type { Access } from './access'
import type { TicketUpload } from './picture'

export interface TicketText {
  product: string
  subject: string
  body: string
}

const yesOrNo = (flag: boolean) => (flag ? 'y' : 'n')

/** The portal takes them all, also those that the form hides. */
const credentials = ({ ip, rootPassword, sudoUser, sudoPassword }: Access) =>
  ({ ip, root_pass: rootPassword, sudo_user: sudoUser, sudo_pass: sudoPassword })

export const settingsBody = (access: Access) => ({
  ...credentials(access),
  server_access: yesOrNo(access.isAllowed),
  is_root: yesOrNo(access.isRootRestricted),
  port_no: String(access.port),
})

export const replyBody = (body: string, attachments: TicketUpload[]) => ({ body, attachments })

export const ticketBody = (text: TicketText, access: Access, attachments: TicketUpload[]) => ({
  ...text,
  ...credentials(access),
  server_access: access.isAllowed,
  port_no: access.port,
  attachments,
})
