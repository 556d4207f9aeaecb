import { apiError } from '@/helpers/failure'
import { ucwords } from '@/helpers/ucwords'

export const errorLead = '<strong>Error!</strong> '

/** Names the service that a scrub IP's address comes from. */
export function sourceService(module: string, id: number): string {
  return ucwords(module.replace('_', ' ')) + (id ? ` - ${id}` : '') || 'N/A'
}

/** A cost with two decimals. What is no number stays as it came, and a missing one is not 0.00. */
export function costText(cost: number | string | null): string {
  if (cost === null) return ''
  return Number.isFinite(Number(cost)) ? Number(cost).toFixed(2) : String(cost)
}

/** What the portal says about a change of rules that it has rejected, as markup; null when it has neither text nor errors. */
export function rejectionText(failure: unknown): string | null {
  const { text, errors } = apiError(failure)
  const parts = [text, errors?.join('<br/>')].filter(Boolean)
  return parts.length > 0 ? errorLead + parts.join(' <br/> ') : null
}
