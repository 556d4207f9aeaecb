import { reader, type Shape } from '@/helpers/fieldsOf'
import { saysNo } from '@/helpers/useServerAction'

/** A `reader` for answers whose missing lists count as empty: a refusal lacks them all, and would pass for "no mail". */
export const reportReader = <S extends Shape>(shape: S) => (answer: unknown) => {
  if (saysNo(answer)) throw answer
  return reader(shape)(answer)
}
