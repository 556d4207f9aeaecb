import { html, raw } from 'hono/html'

/** Stands for the pages of an outside provider: each button is one way in which a sign-in there can end. */
export function providerPage(provider: string, session: object, code: string) {
  const answers = {
    'My account is linked': { type: 'oauth_success', ...session },
    'It is linked and asks for a code': { type: 'oauth_2fa_required', account_id: 7, oauth_token: 'sample-token' },
    'It is not linked yet': { type: 'oauth_link_required', oauth_token: 'sample-token', email: 'jane@example.com', display_name: 'Jane Doe' },
    'I refuse': { type: 'oauth_error', message: 'The sign-in was cancelled.' },
  }
  return html`<!doctype html>
    <html lang="en">
      <meta charset="utf-8">
      <meta name="viewport" content="width=device-width">
      <title>Sample provider</title>
      <style>body { max-width: 24rem; margin: 3rem auto; padding: 0 1rem; font: 1rem/1.5 sans-serif } button { display: block; width: 100%; margin: .75rem 0; padding: .75rem; font: inherit }</style>
      <h1>${provider}</h1>
      <p>This sample stands for the provider's own pages. Where a code is asked for later, it is ${code}.</p>
      <script>
        const answers = ${raw(JSON.stringify(answers).replaceAll('<', '\\u003c'))}
        for (const [text, answer] of Object.entries(answers)) {
          const button = document.createElement('button')
          button.textContent = text
          button.onclick = () => {
            opener.postMessage(answer, new URLSearchParams(location.search).get('origin'))
            close()
          }
          document.body.append(button)
        }
      </script>
    </html>`
}
