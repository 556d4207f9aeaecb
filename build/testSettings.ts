import type { Plugin } from 'vite'

/** The tests answer for a portal of their own, whatever a deployment has set in files or environment. */
export function testSettings(): Plugin {
  return {
    name: 'test-settings',
    config(_, { mode }) {
      if (!mode.endsWith('test')) return
      for (const name of Object.keys(process.env)) if (name.startsWith('VITE_')) delete process.env[name]
      return { envDir: 'tests' }
    },
  }
}
