import { computed, type ComputedRef, type Ref, watch } from 'vue'

/**
 * The fields of a component's model, to be set one by one: each change hands the parent a new record, and leaves the one
 * that it gave alone. Changes that come together, as from a program that fills in forms, all count.
 */
export function useModelFields<Fields extends object>(model: Ref<Fields>): ComputedRef<Fields> {
  let latest = model.value
  // A parent may give another record, or change a field of its own one.
  watch(model, (given) => { latest = given }, { flush: 'sync', deep: 1 })

  function set(_given: Fields, field: PropertyKey, value: unknown): boolean {
    latest = { ...latest, [field]: value }
    model.value = latest
    return true
  }
  return computed(() => new Proxy(model.value, { set }))
}
