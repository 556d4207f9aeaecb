export interface FieldRules {
  optional?: boolean
  /** Holds only for a field that isn't empty. */
  minLength?: number
}

/** The rule that a field's text breaks, if any. Each form words its own message for it. */
export function fieldFault(value: string, { optional, minLength = 0 }: FieldRules = {}): 'required' | 'minLength' | null {
  if (value === '') return optional ? null : 'required'
  return value.length < minLength ? 'minLength' : null
}
