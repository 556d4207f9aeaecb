import type { Row } from './sample'

export const pick = <T>(list: readonly T[], index: number): T => {
  const value = list[index % list.length]
  if (value === undefined) throw new Error('an empty list has nothing to pick')
  return value
}

export const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000)

/** Where the addresses of each type begin in 192.0.2.0/24, so that no two services share one. */
const firstAddress = { vps: 10, quickservers: 40, backups: 50, mail: 60, floating_ips: 70, servers: 80, webhosting: 100, licenses: 120, scrub_ips: 140 }

export const addressOf = (module: keyof typeof firstAddress, index: number) => `192.0.2.${firstAddress[module] + index}`

const statuses = ['active', 'active', 'active', 'active', 'pending', 'active', 'expired', 'active', 'canceled', 'pending-setup']

/** A service for each name. The first four are active. */
export const serviceRows = (names: string[], row: (service: { name: string; index: number; status: string }) => Row): Row[] =>
  names.map((name, index) => row({ name, index, status: pick(statuses, index) }))
