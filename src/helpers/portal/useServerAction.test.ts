import { expect, test, vi } from 'vitest'
import { openPopup, popup } from './popup'
import { perform } from './useServerAction'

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

test('an empty answer is no success where its words would be told', async () => {
  const [unknown, reload] = [vi.fn(), vi.fn()]
  expect(await perform(async () => null, { unknown, reload })).toBe(false)
  expect([unknown, reload].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})
