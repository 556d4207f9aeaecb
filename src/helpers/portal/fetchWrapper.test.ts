import { afterEach, expect, test, vi } from 'vitest'
import { api, dataApi } from './fetchWrapper'

afterEach(() => vi.unstubAllGlobals())

test.each([
  [{ error: 'Locked' }, 'rejected'],
  [{ error: '', text: 'Saved' }, 'fulfilled'],
])('the answer %j with the status of a success is %s', async (answer, status) => {
  vi.stubGlobal('fetch', async () => Response.json(answer))
  const [result] = await Promise.allSettled([api.post('https://portal.test/apiv2/vps/12/comment')])
  expect(result).toEqual(status === 'rejected' ? { status, reason: answer } : { status, value: answer })
})

test('what an answer says of errors is data for a load, and a refusal for an action', async () => {
  vi.stubGlobal('fetch', async () => Response.json({ errors: ['No name.'] }))
  await expect(dataApi.get('https://portal.test/apiv2/domains/500')).resolves.toEqual({ errors: ['No name.'] })
  await expect(api.get('https://portal.test/apiv2/vps/12/restart')).rejects.toEqual({ errors: ['No name.'] })
})
