import { accountSecurity } from './accountSecurity'
import type { Portal } from './portal'
import { avatar } from './login'
import { countriesByNumber } from './scrub_ips/choices'

const timezones = ['America/Los_Angeles', 'America/New_York', 'America/Toronto', 'Asia/Kolkata', 'Europe/Berlin', 'Europe/London', 'UTC']

const locales = {
  en_US: { name: 'English', local_name: 'English' },
  de_DE: { name: 'German', local_name: 'Deutsch' },
  es_ES: { name: 'Spanish', local_name: 'Español' },
  fr_FR: { name: 'French', local_name: 'Français' },
  ja_JP: { name: 'Japanese', local_name: '日本語' },
  pl_PL: { name: 'Polish', local_name: 'Polski' },
}

export function account(portal: Portal): void {
  const { api, sample } = portal
  const { limits, providers, adapters } = accountSecurity(portal)

  api.get('/account', (context) =>
    context.json({
      data: sample.account,
      custid: sample.account.account_id,
      ip: '198.51.100.23',
      ima: 'client',
      gravatar: avatar,
      language: 'en-US',
      limits,
      countryCurrencies: { US: ['USD'], DE: ['EUR'] },
      enableLocales: true,
      enableCurrencies: true,
      oauthproviders: {},
      oauthconfig: { callback: '/oauth/callback.php', providers },
      oauthadapters: adapters,
    }),
  )
  api.get('/account/countries', (context) =>
    context.json(context.req.query('fetch_by') === 'numcode' ? countriesByNumber : { US: 'United States', CA: 'Canada', DE: 'Germany', GB: 'United Kingdom', IN: 'India', NL: 'Netherlands', PL: 'Poland' }),
  )
  api.get('/account/timezones', (context) => context.json(timezones))
  api.get('/account/currencies', (context) => context.json(['USD', 'EUR', 'INR']))
  api.get('/account/locales', (context) => context.json(locales))
  api.post('/account', async (context) => {
    Object.assign(sample.account, await context.req.json())
    return context.json({ message: 'Your account was updated.' })
  })
}
