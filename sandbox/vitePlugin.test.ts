import { readdirSync } from 'node:fs'
import { createLogger, createServer } from 'vite'
import { expect, test, vi } from 'vitest'

test('"npm start" tells how to sign in and what to try, and warns of no screen', async () => {
  vi.stubEnv('VITEST', undefined)
  const warnings = vi.spyOn(console, 'warn').mockReturnValue()
  const logger = createLogger('info')
  const lines = vi.spyOn(logger, 'info').mockReturnValue()
  const server = await createServer({ customLogger: logger, optimizeDeps: { noDiscovery: true }, server: { port: 0 } })
  try {
    await server.listen()
    server.printUrls()
    expect(lines.mock.calls.join('\n')).toMatch(/Sign in as .*\n.*SAVE20/)

    const components = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.vue'))
    expect(components.length).toBeGreaterThan(0)
    await Promise.all(components.map((file) => server.transformRequest(`/src/${file}`)))
    expect(warnings.mock.calls).toEqual([])
  } finally {
    await server.close()
  }
})
