import { isIPv4, isIPv6 } from 'node:net'
import { recordTypes } from '@/views/dns/records'
import { isHostname } from '../hostnames'
import type { Portal } from '../portal'
import { createZones, type Zone } from './zones'

type Sent = Record<'name' | 'type' | 'content' | 'prio' | 'ttl', string | number>

const valuesOf = ({ name, type, content, prio, ttl }: Sent) =>
  ({ name: String(name), type: String(type), content: String(content), prio: Number(prio), ttl: ttl === '' ? 86_400 : Number(ttl) })

function faultOf(zone: Zone, { name, type, content, prio, ttl }: ReturnType<typeof valuesOf>): string | null {
  if (name !== zone.name && !name.endsWith(`.${zone.name}`)) return `The name must end in ${zone.name}.`
  if (!recordTypes.includes(type)) return 'Choose the type of the record.'
  if (content.trim() === '') return 'The content is missing.'
  if (type === 'A' && !isIPv4(content)) return 'An A record holds an IPv4 address.'
  if (type === 'AAAA' && !isIPv6(content)) return 'An AAAA record holds an IPv6 address.'
  return [prio, ttl].every((number) => Number.isInteger(number) && number >= 0) ? null : 'Priority and TTL are whole numbers.'
}

export function dns({ api }: Portal): void {
  const { zones, addZone, addRecord } = createZones()
  const noZone = { message: 'There is no such zone in your account.' }
  const zoneOf = (id: string) => zones.find((zone) => String(zone.id) === id)

  api.get('/dns', (context) => context.json(zones.map(({ id, name, content }) => ({ id, name, content }))))
  api.post('/dns', async (context) => {
    const { domain, ip } = await context.req.json<{ domain: string; ip: string }>()
    if (!isHostname(domain)) return context.json({ message: 'That is no domain name.' }, 400)
    if (!isIPv4(ip)) return context.json({ message: 'That is no IPv4 address.' }, 400)
    if (zones.some(({ name }) => name === domain)) return context.json({ message: 'This domain has a zone already.' }, 400)
    addZone(domain, ip)
    return context.json({ message: `<b>${domain}</b> is added.` })
  })

  api.get('/dns/:zone', (context) => {
    const zone = zoneOf(context.req.param('zone'))
    return zone ? context.json(zone.records) : context.json(noZone, 404)
  })
  api.delete('/dns/:zone', (context) => {
    const zone = zoneOf(context.req.param('zone'))
    if (!zone) return context.json(noZone, 404)
    zones.splice(zones.indexOf(zone), 1)
    return context.json({ message: `<b>${zone.name}</b> and its records are deleted.` })
  })
  api.post('/dns/:zone', async (context) => {
    const zone = zoneOf(context.req.param('zone'))
    if (!zone) return context.json(noZone, 404)
    const values = valuesOf(await context.req.json<Sent>())
    const fault = faultOf(zone, values)
    if (fault) return context.json({ message: fault }, 400)
    addRecord(zone, [values.name, values.type, values.content, values.prio], values.ttl)
    return context.json({ message: 'The record is added.' })
  })

  api.on(['POST', 'DELETE'], '/dns/:zone/:record', async (context) => {
    const zone = zoneOf(context.req.param('zone'))
    const record = zone?.records.find(({ id }) => String(id) === context.req.param('record'))
    if (!zone || !record) return context.json({ message: 'There is no such record in your account.' }, 404)
    if (context.req.method === 'DELETE') {
      zone.records.splice(zone.records.indexOf(record), 1)
      return context.json({ message: 'The record is deleted.' })
    }
    const values = valuesOf(await context.req.json<Sent>())
    const fault = faultOf(zone, values)
    if (fault) return context.json({ message: fault }, 400)
    Object.assign(record, values)
    return context.json({ message: 'The record is updated.' })
  })
}
