import { daysAgo, pick } from '../rows'
import { type Ticket, ticketStatuses } from '../sample'

const subjects = [
  'web1.example.com does not answer since this morning', 'Сервер не отвечает после перезагрузки', 'Please add a reverse DNS entry for 192.0.2.12',
  'サーバーの移行について', 'Rückfrage zur Rechnung Nr. 89986', 'لا أستطيع الدخول إلى لوحة التحكم',
  'Backup of db-primary.example.com finished with warnings, and the restore of last night’s copy stops at 40 % without a message',
]

export function ticketRows(): Ticket[] {
  return Array.from({ length: 15 }, (_, index) => {
    const ticketstatusid = pick([7, 5, 4, 6, 6, 6] as const, index)
    return {
      ticketid: 4200 - index,
      ticketmaskid: `VTX-${481 - index * 13}-${70_412 + index * 977}`,
      subject: pick(subjects, index),
      ticketstatusid,
      ticketstatustitle: ticketStatuses[ticketstatusid],
      lastreplier: pick(['Sample Customer', 'Support Team', 'Анна Петрова'], index),
      lastactivity: Math.floor(daysAgo(index * index * 2 + 0.1).getTime() / 1000),
      hasattachments: index % 4 === 2 ? 1 : 0,
    }
  })
}
