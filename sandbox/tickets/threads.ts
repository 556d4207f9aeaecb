import { readFileSync } from 'node:fs'
import { signIn, type Ticket } from '../sample'

export interface Attachment {
  attachmentid: number
  filename: string
  type: string
  bytes: Uint8Array<ArrayBuffer>
}

export interface Post {
  creator: string
  fullname: string
  email: string
  dateline: number
  contents: string
  liked?: number
  attachments?: Attachment[]
}

export interface Thread {
  posts: Post[]
  /** The access settings, by the ids of their custom fields. */
  values: Record<string, string>
  suppressedEmail?: string
}

export const customer = { creator: '2', fullname: 'Sample Customer', email: signIn.login }
const staff = { creator: '1', fullname: 'Support Team', email: 'support@vantorellix.example' }
const colleague = { creator: '3', fullname: 'Анна Петрова', email: 'anna@example.com' }

const screenshot = new Uint8Array(readFileSync(new URL('../../src/assets/images/console.jpg', import.meta.url)))

const advice = `Thank you. Please compare your site's settings with these:<br>\`server {
    listen 443 ssl;
    server_name web1.example.com;  # as in the certificate
    root /var/www/html;
}\`Then run \`nginx -t\` & tell us what it says.`

/** The conversation of a sample ticket. It ends with whoever the row names as the last to write. */
export function sampleThread(ticket: Ticket, index: number): Thread {
  const picture = { attachmentid: ticket.ticketid, filename: 'console.jpg', type: 'image/jpeg', bytes: screenshot }
  const last = [staff, colleague].find(({ fullname }) => fullname === ticket.lastreplier) ?? customer
  const posts = [
    { ...customer, contents: `Hello,\n\n${ticket.subject}.\nCould you have a look?`, ...(ticket.hasattachments > 0 && { attachments: [picture] }) },
    { ...staff, contents: index % 2 === 0 ? advice : 'We are looking into it. What does `uptime` say?', liked: index % 3 === 2 ? 0 : 1 },
    { ...colleague, contents: 'I see the same from our office.' },
    { ...last, contents: last === staff ? 'It should work again. Please let us know if it doesn\'t.' : 'Thank you, I will try that.' },
  ]
  return {
    posts: posts.map((post, place) => ({ ...post, dateline: ticket.lastactivity - (posts.length - 1 - place) * 5400 })),
    values: index % 2 === 0 ? { 5: '198.51.100.23', 6: 'Root-sample-1', 8: 'deploy', 9: 'Sudo-sample-1', 10: '2222', 11: 'y' } : {},
    ...(index === 2 && { suppressedEmail: signIn.login }),
  }
}
