import { apiError } from '@/helpers/portal/failure'
import { ucwords } from '@/helpers/ucwords'

export const errorLead = '<strong>Error!</strong> '

/** Names the service that a scrub IP's address comes from. */
export function sourceService(module: string, id: number): string {
  return ucwords(module.replace('_', ' ')) + (id ? ` - ${id}` : '') || 'N/A'
}

/** What the portal says about a change of rules that it has rejected, as markup; null when it has neither text nor errors. */
export function rejectionText(failure: unknown): string | null {
  const { text, errors } = apiError(failure)
  const parts = [text, errors?.join('<br/>')].filter(Boolean)
  return parts.length > 0 ? errorLead + parts.join(' <br/> ') : null
}
