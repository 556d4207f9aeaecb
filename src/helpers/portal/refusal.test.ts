import { expect, test } from 'vitest'
import { isRefused, saysNo } from './refusal'

test.each([
  { answer: { success: false, text: 'Locked' }, data: 'no', action: 'no' },
  { answer: { success: '0' }, data: 'no', action: 'no' },
  { answer: { error: 'Locked' }, data: 'no', action: 'no' },
  { answer: { error: true }, data: 'no', action: 'no' },
  { answer: { error: ['Locked'] }, data: 'no', action: 'no' },
  ...[null, '', [], {}, false, 0, '0'].map((error) => ({ answer: { error }, data: 'yes', action: 'yes' })),
  { answer: { success: 1, error: '' }, data: 'yes', action: 'yes' },
  { answer: 'Saved', data: 'yes', action: 'yes' },
  { answer: null, data: 'yes', action: 'yes' },
  { answer: { errors: ['No name.'] }, data: 'yes', action: 'no' },
  { answer: { errors: [], status: 'ok' }, data: 'yes', action: 'yes' },
  { answer: { status: 'error' }, data: 'yes', action: 'no' },
  { answer: { continue: false }, data: 'yes', action: 'no' },
  { answer: { success: true, errors: ['The old address stays for a day.'] }, data: 'yes', action: 'yes' },
  { answer: { iids: [7], error: 'No mail was sent.' }, data: 'yes', action: 'yes' },
  { answer: { success: true, real_iids: [7], error: 'No mail was sent.' }, data: 'yes', action: 'yes' },
  { answer: { iids: [7], success: false }, data: 'no', action: 'no' },
  { answer: { iids: [], error: 'Taken' }, data: 'no', action: 'no' },
  { answer: { service_id: 9, errors: ['No mail was sent.'] }, data: 'yes', action: 'yes' },
  { answer: { prepays: [{ prepay: {} }], error: 'Old' }, data: 'yes', action: 'yes' },
  { answer: { prepays: [], error: 'No prepays found' }, data: 'yes', action: 'yes' },
  { answer: { prepays: null, error: 'Locked' }, data: 'no', action: 'no' },
])('$answer says $data where data was asked for, and $action to an action', ({ answer, data, action }) => {
  expect([saysNo(answer), isRefused(answer)].map((no) => (no ? 'no' : 'yes'))).toEqual([data, action])
})
