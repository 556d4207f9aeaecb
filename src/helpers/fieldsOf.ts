/** What an answer says about the known fields. One that it lacks keeps its initial value, and what is unknown stays out. */
export function fieldsOf<Data extends object>(initial: Data, answer: Partial<Data>): Data {
  const data = { ...initial }
  for (const field in data) data[field] = answer[field] ?? data[field]
  return data
}
