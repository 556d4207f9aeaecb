import { expect, test } from 'vitest'
import { rejectionText, sourceService } from './texts'

test.each([
  ['floating_ips', 12, 'Floating Ips - 12'],
  ['a_b_c', 0, 'A B_c'],
  ['', 0, 'N/A'],
  ['', 7, ' - 7'],
])('the service "%s" %i is named "%s"', (module, id, label) => {
  expect(sourceService(module, id)).toBe(label)
})

test.each([
  [{ text: 'No.', errors: ['a', 'b'] }, '<strong>Error!</strong> No. <br/> a<br/>b'],
  [{ text: 'No.' }, '<strong>Error!</strong> No.'],
  [{ errors: ['a'] }, '<strong>Error!</strong> a'],
  [{ message: 'Busy', errors: [] }, null],
  [null, null],
])('the rejection %j shows the parts that it has', (failure, text) => {
  expect(rejectionText(failure)).toBe(text)
})
