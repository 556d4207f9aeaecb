import type { Portal } from '../portal'
import { hoursAgo, perService, recipient, subject } from './traffic'

const blockedMails = (name: string, length: number) => Array.from({ length }, (_, index) => ({
  Date: hoursAgo(index * 7 + 1),
  SMTPFrom: `${name}${index + 1}@example.com`,
  MessageId: `<${name}.${4100 + index}@example.com>`,
  Subject: subject(index),
  MimeRecipients: recipient(index),
}))

export function delisting({ api }: Portal): void {
  const blocksOf = perService(() => ({
    local: blockedMails('shop', 11),
    bltrap: blockedMails('campaign', 3),
    subject: [{ fromemail: 'offers@example.com', headersubject: 'You have WON!!!' }, { fromemail: 'shop2@example.com', headersubject: subject(3) }],
  }))

  api.get('/mail/:id/delist', (context) => context.json(blocksOf(context.req.param('id'))))
  api.post('/mail/:id/delist', async (context) => {
    const { unblock } = await context.req.json<{ unblock: string }>()
    if (!unblock.includes('@')) return context.json({ message: 'This is no e-mail address.' }, 400)
    const blocks = blocksOf(context.req.param('id'))
    blocks.local = blocks.local.filter(({ SMTPFrom }) => SMTPFrom !== unblock)
    blocks.bltrap = blocks.bltrap.filter(({ SMTPFrom }) => SMTPFrom !== unblock)
    blocks.subject = blocks.subject.filter(({ fromemail }) => fromemail !== unblock)
    return context.json({ message: 'The sender is unblocked.' })
  })
}
