import { Field, listOf, numberOrText, reader } from '@/helpers/portal/fieldsOf'

export const recordTypes = [
  'A', 'A6', 'AAAA', 'AFSDB', 'ALIAS', 'CAA', 'CDNSKEY', 'CDS', 'CERT', 'CNAME', 'DHCID', 'DLV', 'DNSKEY', 'DNAME', 'DS', 'EUI48',
  'EUI64', 'HINFO', 'IPSECKEY', 'KEY', 'KX', 'LOC', 'MAILA', 'MAILB', 'MINFO', 'MR', 'MX', 'NAPTR', 'NS', 'NSEC', 'NSEC3',
  'NSEC3PARAM', 'OPENPGPKEY', 'OPT', 'PTR', 'RKEY', 'RP', 'RRSIG', 'SIG', 'SOA', 'SPF', 'SRV', 'SSHFP', 'TLSA', 'TKEY', 'TSIG',
  'TXT', 'WKS', 'URI',
]

/** An update sends a record back whole, so what isn't edited keeps its spelling, and what was absent stays out. */
const asItCame = new Field<number | string | null | undefined>((value) => (value === null ? value : numberOrText().read(value)), () => undefined)

export const readRecords = reader(listOf({ id: numberOrText(), name: asItCame, type: asItCame, content: asItCame, prio: asItCame, ttl: asItCame }))

export type DnsRecord = ReturnType<typeof readRecords>[number]
export type RecordValues = Omit<DnsRecord, 'id'>

const contains = (value: DnsRecord['name'], text: string) => String(value ?? '').toLowerCase().includes(text.toLowerCase())

export const matches = (record: DnsRecord, filter: { name: string; content: string }) =>
  contains(record.name, filter.name) && contains(record.content, filter.content)
