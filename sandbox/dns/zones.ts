interface ZoneRecord {
  id: number
  domain_id: number
  name: string
  type: string
  content: string
  prio: number
  ttl: number
  disabled: number
}

export interface Zone {
  id: number
  name: string
  /** The address that it was added with. */
  content: string
  records: ZoneRecord[]
}

type Values = [name: string, type: string, content: string, prio?: number]

/** The provider's zones. No id is given out twice. */
export function createZones() {
  const zones: Zone[] = []
  let lastZone = 40
  let lastRecord = 7000

  function addRecord(zone: Zone, [name, type, content, prio = 0]: Values, ttl = 86_400): void {
    zone.records.push({ id: ++lastRecord, domain_id: zone.id, name, type, content, prio, ttl, disabled: 0 })
  }

  function addZone(name: string, ip: string, more: Values[] = []): void {
    const zone = { id: ++lastZone, name, content: ip, records: [] }
    const records: Values[] = [
      [name, 'SOA', 'dns1.vantorellix.example hostmaster.vantorellix.example 2026010101 10800 3600 604800 3600'],
      [name, 'NS', 'dns1.vantorellix.example'],
      [name, 'NS', 'dns2.vantorellix.example'],
      [name, 'A', ip],
      [`www.${name}`, 'CNAME', name],
      [name, 'MX', `mail.${name}`, 10],
    ]
    for (const values of [...records, ...more]) addRecord(zone, values)
    zones.push(zone)
  }

  addZone('example.com', '192.0.2.10', [
    ['mail.example.com', 'A', '192.0.2.60'],
    ['example.com', 'AAAA', '2001:db8::10'],
    ['example.com', 'TXT', 'v=spf1 mx ip4:192.0.2.60 -all'],
    ['mail._domainkey.example.com', 'TXT', `v=DKIM1; k=rsa; p=${'MIGfMA0GCSqGSIb3DQEBAQUAA4GNADCBiQKBgQ'.repeat(5)}`],
  ])
  addZone('example.org', '192.0.2.11')
  addZone('harbour-fleet.example', '192.0.2.12', Array.from({ length: 1994 }, (_, index): Values =>
    [`boat${index + 1}.harbour-fleet.example`, 'AAAA', `2001:db8::${(index + 1).toString(16)}`]))

  return { zones, addZone, addRecord }
}
