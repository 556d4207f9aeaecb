type Answer = Record<string, unknown>

const isNothing = (value: unknown): boolean =>
  !value || value === '0' || (typeof value === 'object' && Object.keys(value).length === 0)

/** The portal writes a "no" as false, as 0 or as "0"; a flag that it leaves out says nothing. */
const isNo = (flag: unknown): boolean => flag !== undefined && flag !== null && isNothing(flag)

/** Whoever has these has got what was asked for, whatever else the answer says: ordering again would buy it twice. */
const yields = ({ iids, real_iids, invoice, service_id, prepays }: Answer): boolean =>
  [iids, real_iids, invoice, service_id, prepays].some((value) => !isNothing(value))

/** The portal calls it an error that a customer has no prepaid funds yet. */
const isEmptyList = ({ prepays }: Answer): boolean => typeof prepays === 'object' && prepays !== null

const fields = (answer: unknown): Answer => (typeof answer === 'object' && answer !== null ? { ...answer } : {})

/** Whether an answer with the status of a success says no all the same. */
export function saysNo(answer: unknown): boolean {
  const { success, error, ...rest } = fields(answer)
  return isNo(success) || (!isNothing(error) && !yields(rest) && !isEmptyList(rest))
}

/**
 * The same for an action, which can be refused in more ways: what an answer says of errors or of its `status` is data of a
 * record, a search or an order's check, but not here.
 */
export function isRefused(answer: unknown): boolean {
  const { success, continue: goesOn, errors, status, ...rest } = fields(answer)
  if (saysNo(answer) || isNo(goesOn)) return true
  const saysYes = !isNothing(success ?? goesOn) || yields(rest)
  return !saysYes && (!isNothing(errors) || status === 'error')
}
