import { html } from 'hono/html'
import type { Portal } from '../portal'
import { banners } from './rows'

/** What the provider's public site keeps for affiliates. Anybody may see it. */
export function publicSite({ site, sample }: Portal): void {
  site.get('/logos/:image', (context) => {
    const banner = banners.find(({ image }) => image === context.req.param('image'))
    if (!banner) return context.text('There is no such banner.', 404)
    const { width, height } = banner
    const size = Math.min(width / 7.5, height / 2.6)
    return context.body(
      `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" font-family="sans-serif" text-anchor="middle" fill="#fff">
        <rect width="100%" height="100%" fill="#2f62ba"/>
        <text x="50%" y="50%" font-size="${size}" font-weight="bold">Vantorellix</text>
        <text x="50%" y="50%" dy="1.6em" font-size="${size / 2}">Web Hosting and VPS</text>
      </svg>`,
      200,
      { 'Content-Type': 'image/svg+xml' },
    )
  })

  site.get('/dock/:page', (context) => {
    const { account_id, affiliate_dock_title: title, affiliate_dock_description: description, referrer_coupon: coupon } = sample.account
    if (context.req.param('page') !== `vps-${account_id}.html`) return context.text('There is no such landing page.', 404)
    return context.html(html`<!doctype html>
      <html lang="en">
        <title>${title || 'Vantorellix'}</title>
        <body style="max-width: 40rem; margin: 4rem auto; font-family: sans-serif">
          <h1>${title || 'Vantorellix'}</h1>
          <p>${description}</p>
          ${coupon && html`<p>Your coupon: <strong>${coupon}</strong></p>`}
        </body>
      </html>`)
  })
}
