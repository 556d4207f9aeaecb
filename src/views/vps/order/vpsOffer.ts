import { fieldsOf, mapOf, numberOrText, orElse, type Shaped } from '@/helpers/portal/fieldsOf'

/** What can be ordered, and what it costs. */
export const orderOptions = {
  maxSlices: 16,
  /** What one slice holds: disk space in GB, on storage servers apart, memory in MB, and transfer. */
  hdSlice: 30,
  hdStorageSlice: 1000,
  ramSlice: 2048,
  bwSlice: 2000,
  /** The transfer is a total when this is `bwTotal`, else the speed of the port. */
  bwType: numberOrText(2),
  bwTotal: numberOrText(2),
  platformNames: orElse(mapOf(''), { kvm: 'KVM', kvmstorage: 'KVM Storage', hyperv: 'HyperV' }),
  /** The package of each platform, a key of `serviceTypes`. */
  platformPackages: orElse(mapOf(numberOrText()), { kvm: 32, kvmstorage: 57, hyperv: 54 }),
  serviceTypes: mapOf({ services_name: '' }),
  locationNames: orElse(mapOf(''), { 1: 'New Jersey', 2: 'Los Angeles', 3: 'Equinix NY4' }),
  /** What is in stock, by location and platform. */
  locationStock: orElse(mapOf(mapOf(false)), {
    1: { kvm: true, kvmstorage: true, hyperv: true },
    2: { kvm: true, kvmstorage: false, hyperv: true },
    3: { kvm: false, kvmstorage: false, hyperv: false },
  }),
  osNames: orElse(mapOf(''), { windows: 'Windows', almalinux: 'Almalinux' }),
  /** Names of versions by platform, distribution and template. */
  templates: orElse(mapOf(mapOf(mapOf(''))), {
    hyperv: { windows: { Windows2019Standard: '2019 Standard', Windows2022: '2022' } },
    kvm: {},
    kvmstorage: {},
  }),
  currencySymbol: '$',
  vpsSliceKvmLCost: 6,
  vpsSliceKvmWCost: 6,
  vpsSliceKvmStorageCost: 6,
  vpsSliceHypervCost: 6,
  vpsSliceOvzCost: 6,
  vpsSliceSsdOvzCost: 6,
  vpsSliceVirtuozzoCost: 6,
  vpsSliceSsdVirtuozzoCost: 6,
  vpsSliceXenCost: 6,
  vpsSliceLxcCost: 6,
  vpsSliceVmwareCost: 6,
  /** What a slice costs at location 3, as a multiple of the price elsewhere. */
  vpsNyCost: 3,
  cpanelCost: 20,
  daCost: 8,
}

export type VpsOrderOptions = Shaped<typeof orderOptions>

/** What the form starts with until the portal has answered. */
export const builtInOptions = fieldsOf(orderOptions)

/** What the customer chooses, as it is sent. The coupon stands apart, in a field that many orders share. */
export interface VpsChoice {
  serviceType: number | string
  slices: number
  vpsPlatform: string
  location: number | string
  osVersion: string
  osDistro: string
  hostname: string
  rootpass: string
  curSsd: number
  /** The control panel: "cpanel", "da", "none" or empty. */
  curControl: string
  /** Months. */
  period: number
}

export const initialChoice: VpsChoice = {
  serviceType: 0,
  slices: 1,
  vpsPlatform: 'kvm',
  location: 1,
  osVersion: '',
  osDistro: 'ubuntu',
  hostname: 'server.example.com',
  rootpass: '',
  curSsd: 0,
  curControl: '',
  period: 1,
}

/** Servers that many customers want. A distribution that isn't offered gives way to another one. */
export const presets = [
  { caption: 'Linux', hint: 'vps.order.linuxVps', icon: 'fab fa-linux', choice: { vpsPlatform: 'kvm', osDistro: 'ubuntu', slices: 1, curControl: 'none' } },
  { caption: 'DirectAdmin', hint: 'vps.order.directAdminVps', icon: 'fas fa-sliders', choice: { vpsPlatform: 'kvm', osDistro: 'almalinux', slices: 4, curControl: 'da' } },
  { caption: 'Windows', hint: 'vps.order.windowsVps', icon: 'fab fa-windows', choice: { vpsPlatform: 'hyperv', osDistro: 'windows', slices: 2, curControl: 'none' } },
  { caption: 'cPanel', hint: 'vps.order.cpanelVps', icon: 'fab fa-cpanel', choice: { vpsPlatform: 'kvm', osDistro: 'centos', slices: 2, curControl: 'cpanel' } },
  { caption: 'Linux Desktop', hint: 'vps.order.linuxDesktopVps', icon: 'fas fa-desktop', choice: { vpsPlatform: 'kvm', osDistro: 'ubuntu', slices: 2, curControl: 'none' } },
  { caption: 'Webuzo', hint: 'vps.order.webuzoVps', icon: 'fas fa-cubes', choice: { vpsPlatform: 'kvm', osDistro: 'centos', slices: 1, curControl: 'none' } },
]

/** The entry that was asked for, or the last one when it isn't there. */
const entryOrLast = (entries: object, wanted: string) => (Object.hasOwn(entries, wanted) ? wanted : Object.keys(entries).at(-1))

/** The operating systems of a platform, and which of them a choice comes to. */
export function offeredSystems(
  { templates }: Pick<VpsOrderOptions, 'templates'>,
  { vpsPlatform, osDistro, osVersion }: Pick<VpsChoice, 'vpsPlatform' | 'osDistro' | 'osVersion'>,
) {
  const distros = templates[vpsPlatform] ?? {}
  const distro = entryOrLast(distros, osDistro) ?? osDistro
  const versions = distros[distro] ?? {}
  return {
    distros: Object.keys(distros),
    versions,
    choice: { osDistro: distro, osVersion: entryOrLast(versions, osVersion) ?? '' },
  }
}

/** What a server of this size has. */
export function resources(options: VpsOrderOptions, { vpsPlatform, slices }: Pick<VpsChoice, 'vpsPlatform' | 'slices'>) {
  const { hdSlice, hdStorageSlice, ramSlice, bwSlice, bwType, bwTotal } = options
  const bandwidth = bwSlice * slices
  const unit = bwType !== bwTotal ? 'Mbps' : bandwidth >= 1000 ? 'Gb' : 'Mb'
  return {
    storage: `${(vpsPlatform === 'kvmstorage' ? hdStorageSlice : hdSlice) * slices} GB`,
    memory: `${ramSlice * slices} MB`,
    transfer: `${bandwidth} ${unit}`,
  }
}
