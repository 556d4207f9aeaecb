import { expect, test, vi } from 'vitest'
import { api } from './fetchWrapper'
import { PlainWords, readWords } from './fieldsOf'
import { openPopup, popup } from './popup'
import { perform } from './useServerAction'

vi.mock('@/stores/auth.store', () => ({ useAuthStore: () => ({}) }))

const ask = { title: 'Delete it?', confirm: 'Yes' }

test('a question that another pop-up replaces is not confirmed, and its request is not sent', async () => {
  const request = vi.fn()
  const isDone = perform(request, { ask })
  void popup.success('Done')
  expect(await isDone).toBe(false)
  expect(request).not.toHaveBeenCalled()
})

test('the failure of a guarded request reaches whoever asked', async () => {
  const failed = vi.fn()
  const isDone = perform(() => Promise.reject({ text: 'refused' }), { ask, failed })
  openPopup.value?.close(true)
  expect(await isDone).toBe(false)
  expect(failed).toHaveBeenCalledWith({ text: 'refused' })
  expect(openPopup.value).toBeNull()
})

test('an empty answer is a success, unless its words are to be read', async () => {
  const [unknown, reload] = [vi.fn(), vi.fn()]
  const isDone = perform(async () => null, { unknown, reload })
  await vi.waitFor(() => expect(openPopup.value).toMatchObject({ icon: 'success' }))
  openPopup.value?.close()
  expect(await isDone).toBe(true)
  expect(await perform(async () => readWords(null), { unknown, reload })).toBe(false)
  expect(unknown).toHaveBeenCalledOnce()
  expect(reload.mock.calls).toEqual([[true], [false]])
})

test.each([{ errors: ['No name.'] }, { status: 'error' }])('the answer %j is told as a refusal', async (answer) => {
  const failed = vi.fn()
  vi.stubGlobal('fetch', async () => Response.json(answer))
  expect(await perform(() => api.post('https://portal.test/apiv2/register').then(() => undefined), { failed })).toBe(false)
  vi.unstubAllGlobals()
  expect(failed).toHaveBeenCalledWith(answer)
})

test('plain words are told as they are, and nothing is built on them', async () => {
  const [finish, done, undo] = [vi.fn(), vi.fn(), vi.fn()]
  const isDone = perform(async () => new PlainWords('Card not accepted'), { finish, done, undo })
  await vi.waitFor(() => expect(openPopup.value).toMatchObject({ icon: 'info', body: 'Card not accepted' }))
  openPopup.value?.close()
  expect(await isDone).toBe(false)
  expect([finish, done, undo].map((called) => called.mock.calls.length)).toEqual([0, 0, 1])
})
