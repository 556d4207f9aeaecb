import { expect, test } from 'vitest'
import { reactive } from 'vue'
import { useDraft } from './useDraft'

test('a field follows the record until it is edited, and again once the edit is saved', () => {
  const record = reactive({ name: '', city: '' })
  const draft = useDraft(() => record)
  draft.name = 'Typed'
  expect(record.name).toBe('')

  Object.assign(record, { name: 'Stored', city: 'Bonn' })
  expect(draft).toEqual({ name: 'Typed', city: 'Bonn' })

  record.name = 'Typed'
  record.name = 'Changed elsewhere'
  expect(draft.name).toBe('Changed elsewhere')
})
