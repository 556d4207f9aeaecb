import { computed, type ComputedRef } from 'vue'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { anything, listOf, mapOf, reader } from '@/helpers/portal/fieldsOf'
import { moduleLink } from '@/helpers/moduleLink'
import { useAnswer } from '@/helpers/portal/useAnswer'

/** One service as the list request answers it. Screens name the fields that they show. */
export type ServiceListRow = Record<string, unknown>

/** The customer's services of one type, for its list screen: none until the portal has answered. */
export function useServiceRows(module: string): ComputedRef<readonly ServiceListRow[]> {
  const { answer } = useAnswer(apiUrl([moduleLink(module)]), reader(listOf(mapOf(anything))))
  return computed(() => answer.value ?? [])
}
