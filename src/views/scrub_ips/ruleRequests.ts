import { apiUrl } from '@/helpers/portal/apiUrl'
import { unjudged } from '@/helpers/portal/fetchWrapper'
import { reader, type Shaped } from '@/helpers/portal/fieldsOf'
import { popup } from '@/helpers/portal/popup'
import type { Rule } from '@/stores/scrub_ips.store'
import type { RuleKind } from './ruleKinds'
import { rejectionText } from './texts'

const result = { success: false, text: '' }

/** A "no" within an answer has other words than a rejection: `tellResult` tells both the yes and the no. */
export const sendChange = (id: number, request: string, body: Record<string, string>) =>
  unjudged.post(apiUrl(['scrub_ips', id, request]), body).then(reader(result))

/** What the portal knows a rule by. */
export const identityOf = (kind: RuleKind, rule: Rule) =>
  Object.fromEntries(Object.entries(kind.identity).map(([name, field]) => [name, rule[field] ?? '']))

/** Tells whether the portal has made a change, in its own words. Resolves when the customer has read it. */
export function tellResult(kind: RuleKind, answer: Shaped<typeof result>): Promise<boolean> {
  const { success, text } = answer
  if (success) return popup.success(`<strong>Success!</strong> ${text}`)
  return text ? popup.error(kind.refusalLead + text) : popup.failure(answer)
}

export function tellRejection(failure: unknown): Promise<boolean> {
  const text = rejectionText(failure)
  return text ? popup.error(text) : popup.failure(failure)
}
