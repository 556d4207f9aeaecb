import { daysAgo, pick } from '../rows'
import { type Sample, type Ticket, ticketStatuses } from '../sample'

const subjects = [
  'web1.example.com does not answer since this morning', 'Сервер не отвечает после перезагрузки', 'Please add a reverse DNS entry for 192.0.2.12',
  'サーバーの移行について', 'Rückfrage zur Rechnung Nr. 89986', 'لا أستطيع الدخول إلى لوحة التحكم',
  'Backup of db-primary.example.com finished with warnings, and the restore of last night’s copy stops at 40 % without a message',
]

const maskId = (index: number) => `VTX-${100 + (381 + index * 887) % 900}-${10_000 + (60_412 + index * 977) % 90_000}`

/** A few in the last weeks, the others over seven years: three pages in all, and more with every longer period. */
const ageInDays = (index: number) => (index < 15 ? index * index * 2 + 0.1 : 150 + index * 18)

export function ticketRows(): Ticket[] {
  return Array.from({ length: 130 }, (_, index) => {
    const ticketstatusid = index < 15 ? pick([7, 5, 4, 6, 6, 6] as const, index) : 6
    return {
      ticketid: 4200 - index,
      ticketmaskid: maskId(index),
      subject: pick(subjects, index),
      ticketstatusid,
      ticketstatustitle: ticketStatuses[ticketstatusid],
      lastreplier: pick(['Sample Customer', 'Support Team', 'Анна Петрова'], index),
      lastactivity: Math.floor(daysAgo(ageInDays(index)).getTime() / 1000),
      hasattachments: index % 4 === 2 ? 1 : 0,
    }
  })
}

/** Every new ticket starts here, whichever area opens it, so that no two share an id. */
export function openTicket({ tickets, account }: Sample, subject: string): Ticket {
  const ticket = {
    ticketid: Math.max(0, ...tickets.map(({ ticketid }) => ticketid)) + 1,
    ticketmaskid: maskId(tickets.length),
    subject,
    ticketstatusid: 7,
    ticketstatustitle: ticketStatuses[7],
    lastreplier: account.name,
    lastactivity: Math.floor(Date.now() / 1000),
    hasattachments: 0,
  }
  tickets.unshift(ticket)
  return ticket
}
