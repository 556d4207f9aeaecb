import { isIP } from 'node:net'
import type { Context } from 'hono'
import { CODE } from './login'
import type { Portal } from './portal'

type Fields = Partial<Record<string, string>>

const secret = 'JBSW Y3DP EHPK 3PXP'
/** No authenticator is needed here, so the picture names the code. */
const picture = `data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80"><rect width="80" height="80" fill="#fff"/><path d="M8 8h16v16H8zM56 8h16v16H56zM8 56h16v16H8z" fill="none" stroke="#000" stroke-width="4"/><path d="M12 12h8v8h-8zM60 12h8v8h-8zM12 60h8v8h-8z"/><text x="40" y="45" text-anchor="middle" font-size="14" font-family="monospace">${CODE}</text></svg>`,
)}`

const sshKeyForm = /^(ssh-(rsa|ed25519)|ecdsa-sha2-nistp\d+) AAAA[\w+/]+=*( .*)?$/

const refuse = (context: Context, message: string) => context.json({ message }, 422)

/** What protects the account. Returns what the account's answer holds of it beside the record. The ranges aren't enforced. */
export function accountSecurity({ api, sample }: Portal) {
  const limits = [
    { start: '198.51.100.0', end: '198.51.100.255', restrict: 'Web & API' },
    { start: '203.0.113.10', end: '203.0.113.20', restrict: 'Only API' },
  ]
  const providers: Record<string, { linked: boolean; url?: string; account?: string }> = {
    GitHub: { linked: true, url: 'https://github.example/sample-customer', account: 'sample-customer' },
    Google: { linked: true, url: '', account: 'sample.customer@mail.example' },
    Facebook: { linked: false },
  }
  const adapters: Record<string, boolean> = { GitHub: true }
  Object.assign(sample.account, { '2fa_google_key': secret.replaceAll(' ', ''), '2fa_google_split': secret, '2fa_google_qr': picture })

  const placeOf = (start?: string, end?: string) => limits.findIndex((limit) => limit.start === start && limit.end === end)

  api.post('/account/iplimits', async (context) => {
    const { start = '', end = '', restrict = 'Web & API' } = await context.req.json<Fields>()
    if (!isIP(start) || isIP(start) !== isIP(end)) return refuse(context, 'A range needs a start and an end address.')
    if (placeOf(start, end) >= 0) return refuse(context, 'This range is listed already.')
    limits.push({ start, end, restrict })
    return context.json({ message: 'The range was added.' })
  })
  api.patch('/account/iplimits', async (context) => {
    const { start, end } = await context.req.json<Fields>()
    if (placeOf(start, end) < 0) return refuse(context, 'There is no such range.')
    limits.splice(placeOf(start, end), 1)
    return context.json({ message: 'The range was removed.' })
  })

  api.post('/account/apikey', (context) => {
    sample.account.api_key = `${crypto.randomUUID()}${crypto.randomUUID()}`.replaceAll('-', '')
    return context.json(sample.account.api_key)
  })

  api.post('/account/sshkey', async (context) => {
    const { sshKey = '' } = await context.req.json<Fields>()
    if (sshKey !== '' && !sshKeyForm.test(sshKey.trim())) return refuse(context, 'This is no SSH public key.')
    sample.account.ssh_key = sshKey
    return context.json({ message: sshKey ? 'Your SSH key was saved.' : 'Your SSH key was removed.' })
  })

  api.post('/account/2fa', async (context) => {
    const { '2fa_google_code': code = '' } = await context.req.json<Fields>()
    if (code === '') return context.json({ message: 'Nothing was changed.' })
    if (code !== CODE) return refuse(context, `The code is wrong. This sample portal takes ${CODE}.`)
    sample.account['2fa_google_enabled'] = true
    return context.json({ message: 'The code was accepted.' })
  })

  api.post('/account/features', async (context) => {
    const { disable_reinstall, disable_reset } = await context.req.json<Record<string, unknown>>()
    Object.assign(sample.account, { disable_reinstall: Number(disable_reinstall), disable_reset: Number(disable_reset) })
    return context.json({ message: 'Your account features were updated.' })
  })

  api.post('/account/password', async (context) => {
    const { password = '' } = await context.req.json<Fields>()
    if (password.length < 8) return refuse(context, 'The password must have at least 8 characters.')
    sample.password = password
    return context.json({ message: 'Your password was changed.' })
  })

  api.delete('/account/oauth/:provider', (context) => {
    const name = context.req.param('provider')
    if (!providers[name]?.linked) return refuse(context, 'This provider isn\'t linked.')
    providers[name] = { linked: false }
    delete adapters[name]
    return context.json({ message: `${name} was unlinked.` })
  })
  api.get('/account/oauth/:provider/logout', (context) => {
    const name = context.req.param('provider')
    if (!adapters[name]) return refuse(context, 'You aren\'t logged in to this provider.')
    delete adapters[name]
    return context.json({ message: `You were logged out of ${name}.` })
  })

  return { limits, providers, adapters }
}
