import { isIP } from 'node:net'
import { digestLimit } from '@/views/domains/actions/dsRecords'
import { isHostname } from '../hostnames'
import type { Portal } from '../portal'
import { type Contact, contactFaults, contactFields, contactOf } from './contact'
import type { Registry } from './registry'

const path = '/domains/:id{[0-9]+}'

function contact({ api }: Portal, { asked }: Registry): void {
  api.get(`${path}/contact`, (context) => context.json(contactFields(asked(context).contact)))
  api.post(`${path}/contact`, async (context) => {
    const contact = contactOf(await context.req.json<Contact>())
    const faults = contactFaults(contact)
    if (faults.length > 0) return context.json({ text: faults.join(' ') }, 400)
    Object.assign(asked(context), { contact, errors: [] })
    return context.json('The registry has the new contact.')
  })
}

/** The client joins these answers to the word "Success". */
function nameservers({ api }: Portal, { asked }: Registry): void {
  api.get(`${path}/nameservers`, (context) => {
    const { registered, nameservers } = asked(context)
    return context.json(registered.map((server) => ({ ...server, can_delete: nameservers.includes(server.name) ? '0' : '1' })))
  })
  api.put(`${path}/nameservers`, async (context) => {
    const { nameserver } = await context.req.json<{ nameserver: string[] }>()
    const names = nameserver.map((name) => name.trim().toLowerCase()).filter(Boolean)
    const wrong = nameserver.findIndex((name) => name.trim() !== '' && !isHostname(name.trim()))
    if (wrong >= 0) return context.json({ text: `Nameserver ${wrong + 1} is no host name.` }, 400)
    if (new Set(names).size < 2) return context.json({ text: 'A domain needs two different nameservers.' }, 400)
    asked(context).nameservers = names
    return context.json({ text: ': the nameservers are updated.' })
  })
  api.post(`${path}/nameservers`, async (context) => {
    const { name, ipAddress } = await context.req.json<{ name: string; ipAddress: string }>()
    const { row, registered } = asked(context)
    if (!isHostname(name) || !name.endsWith(`.${row.domain_hostname}`)) return context.json(`The host name must end in .${row.domain_hostname}.`, 400)
    if (!isIP(ipAddress)) return context.json('That is no IP address.', 400)
    if (registered.some((server) => server.name === name)) return context.json('This nameserver is registered already.', 400)
    registered.push({ name, ipaddress: ipAddress })
    return context.json(': the nameserver is registered.')
  })
  api.delete(`${path}/nameservers`, (context) => {
    const { name = '', ip } = context.req.query()
    const { registered, nameservers } = asked(context)
    const index = registered.findIndex((server) => server.name === name && server.ipaddress === ip)
    if (index < 0) return context.json('There is no such nameserver.', 404)
    if (nameservers.includes(name)) return context.json('The domain still uses this nameserver.', 400)
    registered.splice(index, 1)
    return context.json(': the nameserver is deleted.')
  })
}

interface DsLists {
  algorithm: string[]
  digest_type: string[]
  key_tag: (number | null)[]
  digest: string[]
}

function dnssec({ api }: Portal, { asked }: Registry): void {
  api.get(`${path}/dnssec`, (context) => context.json({ records: asked(context).dsRecords }))
  api.post(`${path}/dnssec`, async (context) => {
    const lists = await context.req.json<DsLists>()
    const records = lists.digest.map((digest, index) => ({
      digestType: lists.digest_type[index] ?? '',
      algorithm: lists.algorithm[index] ?? '',
      keyTag: lists.key_tag[index] ?? -1,
      digest,
    }))
    if (records.some(({ keyTag }) => keyTag < 0 || keyTag > 65_535)) return context.json({ text: 'A key tag is a number from 0 to 65535.' }, 400)
    if (records.some(({ digest, digestType }) => !/^[\da-f]+$/i.test(digest) || digest.length !== digestLimit(digestType))) {
      return context.json({ text: 'A digest doesn\'t fit its digest type.' }, 400)
    }
    asked(context).dsRecords.push(...records)
    return context.json('The registry has the new DS records.')
  })
  api.delete(`${path}/dnssec`, (context) => {
    asked(context).dsRecords = []
    return context.json('The registry has dropped all DS records.')
  })
}

/** What a customer changes at the registry, free of charge. */
export function domainSettings(portal: Portal, registry: Registry): void {
  for (const resource of [contact, nameservers, dnssec]) resource(portal, registry)
}
