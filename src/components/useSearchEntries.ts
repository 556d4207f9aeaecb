import { ref, shallowRef } from 'vue'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { loadFailureText } from '@/helpers/portal/failure'
import { fetchWrapper } from '@/helpers/portal/fetchWrapper'
import { useAlertStore } from '@/stores/alert.store'
import { readRows, type SearchData, type SearchEntry } from './search'

/** What the search box looks through: the customer's services, and the references that the portal has looked up since. */
export function useSearchEntries() {
  const searchUrl = apiUrl(['search'])
  const tables = shallowRef<SearchData['tables']>()
  const searchResults = shallowRef<SearchEntry[]>([])
  /** Whether the customer's services are there: until then, an empty list doesn't mean that there are none. */
  const services = ref<'loading' | 'loaded' | 'missing'>('loading')
  let lastSearch = ''

  async function loadSearchResults() {
    services.value = 'loading'
    try {
      const answer = await fetchWrapper.get<SearchData>(searchUrl)
      tables.value = answer?.tables
      searchResults.value = readRows(answer?.results, answer?.tables)
      services.value = answer ? 'loaded' : 'missing'
    } catch (failure) {
      services.value = 'missing'
      console.log('error:', failure)
    }
  }

  async function updateSearchResults(text: string) {
    if (text === lastSearch) return
    lastSearch = text
    try {
      // Not as the query of `apiUrl`, which would write a blank as "+".
      const answer = await fetchWrapper.get<SearchData>(`${searchUrl}?search=${encodeURIComponent(text)}`)
      searchResults.value = [...searchResults.value, ...readRows(answer?.results, tables.value)]
    } catch (failure) {
      lastSearch = ''
      useAlertStore().error(loadFailureText(failure))
      console.log('error:', failure)
    }
  }

  return { services, searchResults, loadSearchResults, updateSearchResults }
}
