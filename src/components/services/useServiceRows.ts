import { shallowRef, type ShallowRef } from 'vue'
import { useSiteStore } from '@/stores/site.store'
import { fetchWrapper } from '@/helpers/fetchWrapper'
import { moduleLink } from '@/helpers/moduleLink'
import { useLoadFailure } from '@/helpers/useLoadFailure'

/** One service as the list request answers it. Screens name the fields that they show. */
export type ServiceListRow = Record<string, unknown>

/** The customer's services of one type, for its list screen: none until the portal has answered. */
export function useServiceRows(module: string): Readonly<ShallowRef<readonly ServiceListRow[]>> {
  const rows = shallowRef<readonly ServiceListRow[]>([])
  const tellLoadFailure = useLoadFailure()
  fetchWrapper.get<ServiceListRow[]>(`${useSiteStore().getBaseUrl()}/${moduleLink(module)}`).then(
    (answer) => {
      if (Array.isArray(answer)) rows.value = answer
    },
    (failure: unknown) => {
      console.log('api failed', failure)
      tellLoadFailure(failure)
    },
  )
  return rows
}
