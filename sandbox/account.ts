import type { Portal } from './portal'
import { avatar } from './login'
import { countriesByNumber } from './scrub_ips/choices'

export function account({ api, sample }: Portal): void {
  api.get('/account', (context) =>
    context.json({
      data: sample.account,
      custid: sample.account.account_id,
      ip: '198.51.100.23',
      ima: 'client',
      gravatar: avatar,
      language: 'en-US',
      limits: [],
      countryCurrencies: { US: ['USD'], DE: ['EUR'] },
      enableLocales: true,
      enableCurrencies: true,
      oauthproviders: {},
      oauthconfig: { callback: '/oauth/callback.php', providers: {} },
      oauthadapters: [],
    }),
  )
  api.get('/account/countries', (context) =>
    context.json(context.req.query('fetch_by') === 'numcode' ? countriesByNumber : { US: 'United States', CA: 'Canada', DE: 'Germany', GB: 'United Kingdom', IN: 'India', NL: 'Netherlands', PL: 'Poland' }),
  )
  api.post('/account', async (context) => {
    Object.assign(sample.account, await context.req.json())
    return context.json({ message: 'Your account was updated.' })
  })
}
