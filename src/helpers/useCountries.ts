import { computed, type ComputedRef } from 'vue'
import { apiUrl } from './portal/apiUrl'
import { mapOf, reader } from './portal/fieldsOf'
import { useAnswer } from './portal/useAnswer'

/** Names by two-letter code, in the order in which a form offers them. */
export type CountryMap = Record<string, string>

/** The countries of an address; none until the portal has answered. A failure is told in the banner. */
export function useCountries(failedLine = 'error:'): ComputedRef<CountryMap> {
  const { answer } = useAnswer(apiUrl(['account', 'countries']), reader(mapOf('')), { log: { failed: failedLine } })
  return computed(() => answer.value ?? {})
}
