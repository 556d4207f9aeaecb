import { expect, test } from 'vitest'
import { openPopup, popup } from './popup'

const question = { title: 'Delete it?', confirm: 'Yes' }

test('the end of a request leaves the question open that another step asked meanwhile', async () => {
  let end = () => {}
  const request = popup.during('Loading', new Promise<void>((resolve) => { end = resolve }))
  const answer = popup.ask(question)
  end()
  await request
  expect(openPopup.value).toMatchObject(question)
  openPopup.value?.close(true)
  expect(await answer).toBe(true)
})

test.each([
  { failure: { errors: ['No name.', 'No host.'], text: 'Invalid' }, body: 'Got error Invalid<br>No name.<br>No host.' },
  { failure: { text: 'The address is taken.' }, body: 'Got error The address is taken.' },
  { failure: null, body: 'The request failed, and the portal gave no reason.' },
])('a rejection with $failure reads "$body"', ({ failure, body }) => {
  void popup.failure(failure)
  expect(openPopup.value).toMatchObject({ icon: 'error', body })
})
