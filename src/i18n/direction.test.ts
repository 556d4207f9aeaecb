import { expect, test } from 'vitest'
import { exceptions } from '../../build/languages/exceptions.ts'
import { isRightToLeft } from './direction'

test('the languages in Hebrew or Arabic letters, and no others, run from the right', () => {
  const written = Object.entries(exceptions).filter(([, { scripts }]) => /Hebrew|Arabic/.test(scripts.join())).map(([code]) => code)
  expect(Object.keys(exceptions).filter(isRightToLeft)).toEqual(written)
})
