import { afterEach, expect, test, vi } from 'vitest'
import { api } from './fetchWrapper'

vi.mock('@/stores/auth.store', () => ({ useAuthStore: () => ({}) }))
afterEach(() => vi.unstubAllGlobals())

test.each([
  [{ error: 'Locked' }, 'rejected'],
  [{ error: '', text: 'Saved' }, 'fulfilled'],
])('the answer %j with the status of a success is %s', async (answer, status) => {
  vi.stubGlobal('fetch', async () => Response.json(answer))
  const [result] = await Promise.allSettled([api.post('https://portal.test/apiv2/vps/12/comment')])
  expect(result).toEqual(status === 'rejected' ? { status, reason: answer } : { status, value: answer })
})
