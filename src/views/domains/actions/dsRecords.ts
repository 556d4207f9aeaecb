export const digestTypes = { 1: 'SHA-1', 2: 'SHA-256', 3: 'GOST', 4: 'SHA-384' }
export const algorithms = { 8: 'RSA/SHA-256', 13: 'ECDSA P-256', 14: 'ECDSA P-384' }

/** In hexadecimal digits, by digest type. */
const digestLengths = new Map([['1', 40], ['2', 64], ['3', 64], ['4', 96]])

export const digestLimit = (digestType: string) => digestLengths.get(digestType) ?? 96

interface DsRecord {
  digestType: string
  algorithm: string
  /** An empty box gives an empty text. */
  keyTag: number | ''
  digest: string
}

/** A place for a new record in the form. */
export interface DsSlot extends DsRecord {
  visible: boolean
  importText: string
}

export function initialSlots(): DsSlot[] {
  const empty: DsSlot = { digestType: '', algorithm: '', keyTag: '', digest: '', visible: false, importText: '' }
  return [{ ...empty, digestType: '2', algorithm: '8', visible: true }, { ...empty }, { ...empty }]
}

const dsLine = /\sDS\s+(\d+)\s+(\d+)\s+(\d+)\s+([\da-fA-F]+)((?:\s+[\da-fA-F]+\b)*)/

/** The record in a line of a zone file; null when it holds none. */
export function readDsLine(line: string): DsRecord | null {
  const [, keyTag, algorithm, digestType, firstGroup, moreGroups] = dsLine.exec(line) ?? []
  if (!keyTag || !algorithm || !digestType || !firstGroup) return null
  // A digest may be written in groups. Only its length tells these from what else may follow it, such as the next record.
  const groups = `${firstGroup}${moreGroups}`.split(/\s+/)
  const digests = groups.map((_, index) => groups.slice(0, index + 1).join(''))
  return { keyTag: Number(keyTag), algorithm, digestType, digest: digests.find(({ length }) => length === digestLengths.get(digestType)) ?? firstGroup }
}

/** Why the digest can't be one of its type; empty when it can. Nobody knows the length of a type that isn't offered. */
export function digestFault({ digestType, digest }: DsRecord): string {
  const length = digestLengths.get(digestType)
  return length !== undefined && digest.length > length ? `A digest of this type has ${length} digits. This one has ${digest.length}.` : ''
}

/** Whether anything is chosen or typed there. Then its fields, but for the key tag, are required. */
export const isUsed = ({ digestType, algorithm, keyTag, digest }: DsRecord) => [digestType, algorithm, keyTag, digest].some((value) => value !== '')

/** What saves the visible slots that are used; null when none is. */
export function dnssecBody(slots: DsSlot[]) {
  const records = slots.filter((slot) => slot.visible && isUsed(slot))
  if (records.length === 0) return null
  return {
    algorithm: records.map(({ algorithm }) => algorithm),
    digest_type: records.map(({ digestType }) => digestType),
    key_tag: records.map(({ keyTag }) => (keyTag === '' ? null : keyTag)),
    digest: records.map(({ digest }) => digest),
  }
}
