import { reactive, type Reactive, watch } from 'vue'

/** Gives a copy of a record the newer one's values, but for the fields that hold another value than the record had before. */
export function followRecord(draft: object, before: object, now: object): void {
  for (const field of Object.keys({ ...before, ...now })) {
    if (!(field in now)) Reflect.deleteProperty(draft, field)
    else if (Reflect.get(draft, field) === Reflect.get(before, field)) Reflect.set(draft, field, Reflect.get(now, field))
  }
}

/**
 * The copy of a record's fields that a form edits, so that nobody else reads what the portal hasn't accepted. A field
 * follows the record as long as it holds the record's value: a late or repeated answer takes nothing away that was
 * typed, and once the typed value has been saved into the record, the field follows it again.
 */
export function useDraft<Fields extends object>(record: () => Fields): Reactive<Fields> {
  const copy = () => ({ ...record() })
  const draft = reactive(copy())
  watch(copy, (now, before) => followRecord(draft, before, now), { flush: 'sync' })
  return draft
}
