import { expect, test } from 'vitest'
import { computed, reactive, shallowRef } from 'vue'
import { useModelFields } from './useModelFields'

test('the parent is told all changes, and its own record stays as it is', () => {
  const given = { name: 'a', type: 'A', ttl: 60 }
  const told = shallowRef(given)
  // A component gets the parent's new record only when it is drawn again.
  const drawn = shallowRef(given)
  const fields = useModelFields(computed({ get: () => drawn.value, set: (now) => { told.value = now } }))

  fields.value.name = 'b'
  fields.value.ttl = 300
  expect([told.value, given]).toEqual([{ name: 'b', type: 'A', ttl: 300 }, { name: 'a', type: 'A', ttl: 60 }])

  drawn.value = { ...given, type: 'MX' }
  fields.value.ttl = 5
  expect(told.value).toEqual({ name: 'a', type: 'MX', ttl: 5 })
})

test('what the parent changes in its own record isn\'t taken back by the next change', () => {
  const record = reactive({ name: 'a', type: 'A' })
  const fields = useModelFields(computed({ get: () => record, set: (now) => { Object.assign(record, now) } }))
  fields.value.name = 'b'
  record.type = 'MX'
  fields.value.name = 'c'
  expect(record).toEqual({ name: 'c', type: 'MX' })
})
