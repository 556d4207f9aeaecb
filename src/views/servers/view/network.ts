import type { NetworkInfo, ServerAsset, ServerVlan } from '@/stores/server.store'

export const firstAsset = ({ assets }: NetworkInfo): ServerAsset | null => Object.values(assets)[0] ?? null

export const firstPort = ({ switchports }: NetworkInfo): string => Object.keys(switchports)[0] ?? ''

export const hasAssetVlanSwitchport = ({ assets }: NetworkInfo): boolean =>
  Object.values(assets).some(({ vlans, switchports }) => vlans !== null && Object.keys({ ...vlans, ...switchports }).length > 0)

interface NetworkRow {
  /** What the graphs know the switch port by. */
  portKey: string
  switchName: string
  portName: string
  /** Null where the port names a VLAN that the record lacks. */
  vlan: ServerVlan | null
  /** How many rows its IPv6 cell spans: only the first row of a port has one. */
  ipv6Span: number
}

/** A row for each VLAN of each switch port. */
export const networkRows = ({ switchports, vlans }: NetworkInfo): NetworkRow[] =>
  Object.entries(switchports).flatMap(([portKey, port]) => port.vlans.map((id, index) => ({
    portKey,
    switchName: port.switch,
    portName: port.port,
    vlan: vlans[id] ?? null,
    ipv6Span: index === 0 ? port.vlans.length : 0,
  })))
