import { expect, test, vi } from 'vitest'
import { loader, loadState } from './loader'

test('a refresh that overtakes a load and fails is told like that load', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ message: 'Out of order' }, { status: 500 }))
  const state = loadState()
  const load = loader()
  const ask = () => load(state, 'https://portal.test/apiv2/vps', () => undefined)
  const asked = ask()
  state.refreshing = true
  expect(await Promise.all([asked, ask()])).toEqual([false, false])
  expect(state).toMatchObject({ loading: false, error: { message: 'Out of order' } })

  Object.assign(state, loadState(), { refreshing: true })
  await ask()
  expect(state.error).toBeNull()
  vi.unstubAllGlobals()
})
