import { shallowRef, type ShallowRef } from 'vue'
import { useSiteStore } from '@/stores/site.store'
import { fetchWrapper } from './fetchWrapper'

/** Names by two-letter code, in the order in which a form offers them. */
export type CountryMap = Record<string, string>

/** The countries of an address; none until the portal has answered. */
export function useCountries(): Readonly<ShallowRef<CountryMap>> {
  const countries = shallowRef<CountryMap>({})
  fetchWrapper.get<CountryMap>(`${useSiteStore().getBaseUrl()}/account/countries`).then(
    (answer) => {
      countries.value = answer ?? {}
    },
    (failure: unknown) => console.log('error:', failure),
  )
  return countries
}
