import { expect, test } from 'vitest'
import { emptyAccount } from '@/stores/accountRecord'
import { contactBody, contactFields } from './contactFields'

test.each([
  ['nothing was changed', { locale: 'de_DE', currency: 'EUR' }, {}, {}],
  ['both were changed', {}, { locale: 'de_DE', currency: 'EUR' }, { locale: 'de_DE', currency: 'EUR' }],
  ['no language is "auto" already', { locale: '' }, { locale: 'auto' }, {}],
  ['"AUTO" is "auto" already', { locale: 'AUTO' }, { locale: 'auto' }, {}],
  ['a language is given up', { locale: 'de_DE' }, { locale: 'auto' }, { locale: 'auto' }],
  ['the account has a time zone', { timezone: 'UTC' }, {}, { timezone: 'UTC' }],
])('language, currency and time zone in the body when %s', (_name, stored, changes, sent) => {
  const record = { ...emptyAccount(), ...stored }
  const { locale, currency, timezone } = contactBody({ ...contactFields(record), ...changes }, record)
  expect({ locale, currency, timezone }).toEqual(sent)
})
