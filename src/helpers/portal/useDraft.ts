import { reactive, type Reactive, watch } from 'vue'

/**
 * The copy of a record's fields that a form edits, so that nobody else reads what the portal hasn't accepted. A field
 * follows the record as long as it holds the record's value: a late or repeated answer takes nothing away that was
 * typed, and once the typed value has been saved into the record, the field follows it again.
 */
export function useDraft<Fields extends object>(record: () => Fields): Reactive<Fields> {
  const copy = () => ({ ...record() })
  const draft = reactive(copy())
  watch(copy, (now, before) => {
    for (const field of Object.keys({ ...before, ...now })) {
      if (!(field in now)) Reflect.deleteProperty(draft, field)
      else if (Reflect.get(draft, field) === Reflect.get(before, field)) Reflect.set(draft, field, Reflect.get(now, field))
    }
  }, { flush: 'sync' })
  return draft
}
