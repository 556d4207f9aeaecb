import type { Portal } from '.'
import type { Sample } from './sample'

const picture = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="120" height="40"><text x="16" y="28" font-size="24">w4x9</text></svg>',
)}`

function openSessionFor({ sessions, account }: Sample) {
  const sessionId = crypto.randomUUID()
  sessions.add(sessionId)
  return { sessionId, account_id: account.account_id, account_lid: account.account_lid, name: account.name, gravatar: avatar, ima: 'client' }
}

export const avatar = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80"><rect width="80" height="80" fill="#6c8ebf"/><circle cx="40" cy="31" r="15" fill="#fff"/><path d="M12 80a28 28 0 0 1 56 0" fill="#fff"/></svg>',
)}`

export function login({ api, sample }: Portal): void {
  api.get('/login', (context) =>
    context.json({ logo: '/templates/my/logo.png', captcha: picture, language: 'en-US', counts: { vps: 48_211, websites: 17_902, servers: 1_204 } }),
  )
  api.get('/captcha', (context) => context.json({ captcha: picture }))
  api.post('/login', async (context) => {
    const { login, passwd } = await context.req.json<{ login?: string; passwd?: string }>()
    if (login !== sample.account.account_lid || passwd !== sample.password) {
      return context.json({ message: 'Invalid login or password.', field: 'passwd' }, 401)
    }
    return context.json(openSessionFor(sample))
  })
  api.get('/logout', (context) => {
    sample.sessions.delete(context.req.header('sessionid') ?? '')
    return context.json({ message: 'Logged out' })
  })
}
