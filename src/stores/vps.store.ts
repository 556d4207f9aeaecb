import { type ClientLink, defineServiceStore, emptyBilling, type InfoTable } from './defineServiceStore'

export interface VpsRow {
  vps_id: number
  vps_hostname: string
  vps_ip: string
  vps_status: string
  vps_vzid: string
  vps_vnc: string
  [field: string]: unknown
}

/** A control panel that can be added to a server, by the month. */
export interface PanelOffer {
  sub_name: string
  cost: number | string
}

const initial = () => ({
  vpsList: [] as VpsRow[],
  module: 'vps',
  pkg: '',
  osTemplate: '',
  serviceInfo: {
    vps_id: 0,
    vps_server: 0,
    vps_vzid: '',
    vps_type: 0,
    vps_location: 1,
    vps_currency: 'USD',
    vps_order_date: '',
    vps_custid: 0,
    vps_ip: '',
    vps_ipv6: null as string | null,
    vps_status: '',
    vps_invoice: 0,
    vps_coupon: 0,
    vps_extra: '',
    vps_hostname: '',
    /** What the machine does: "running", "stopped" and the like. */
    vps_server_status: '',
    vps_comment: '' as string | null,
    vps_slices: 0,
    vps_vnc: '',
    vps_vnc_port: 0,
    vps_rootpass: '',
    vps_mac: '',
    vps_os: '',
    vps_version: '',
    vps_platform: 'kvm',
    vps_diskmax: 0,
    vps_diskused: 0,
  },
  /** The host that the server runs on. */
  serviceMaster: {
    vps_id: 0,
    vps_name: '',
    vps_ip: '',
    vps_type: 0,
    vps_location: 1,
    vps_hdsize: 0,
    vps_hdfree: 0,
    vps_bits: 0,
    vps_load: 0,
    vps_ram: 0,
    vps_cpu_model: '',
    vps_cpu_mhz: 0,
    vps_cores: 0,
    vps_last_update: '',
    vps_kernel: '',
    vps_raid_status: '',
    vps_raid_building: 0,
    vps_mounts: '',
    vps_drive_type: '',
    vps_available: 0,
    vps_iowait: 0,
    vps_server_max: 0,
    vps_server_max_slices: 0,
    vps_order: 0,
  },
  serviceAddons: {
    has_cpanel: false,
    has_directadmin: false,
    has_fantastico: false,
    has_softaculous: false,
    has_hdspace: false,
    dedicated_ip: false as unknown,
    extra_ips: [] as unknown,
    extra_ips6: [] as unknown,
    unpaid_ips: [] as unknown,
    ips: [] as unknown,
    ips6: [] as unknown,
    ids: [] as unknown,
    rdata: [] as unknown,
    cpanel_id: 0,
    cost: 0,
  },
  clientLinks: [] as ClientLink[],
  billingDetails: { ...emptyBilling(), service_currency: '', service_currency_symbol: '', service_cost_info: '' as string | number },
  custCurrency: 'USD',
  custCurrencySymbol: '$',
  disk_percentage: 0 as number | string,
  service_disk_used: 0 as number | string,
  service_disk_total: 0 as number | string,
  memory: 0 as number | string,
  hdd: 0 as number | string,
  serviceExtra: {} as unknown,
  extraInfoTables: {} as Record<string, InfoTable | undefined>,
  /** Whether the server's system takes DirectAdmin, and Softaculous. */
  daLink: 0 as number | boolean,
  srLink: 0 as number | boolean,
  cpData: {} as Partial<PanelOffer>,
  daData: {} as PanelOffer[] | Record<string, PanelOffer>,
  plesk12Data: {} as PanelOffer[] | Record<string, PanelOffer>,
  token: '',
  cpuGraphData: null as unknown,
})

export type VpsRecord = ReturnType<typeof initial>

export const useVpsStore = defineServiceStore('vps', {
  segment: 'vps',
  list: 'vpsList',
  initial,
  names: {
    osTemplate: 'os_template',
    daLink: 'da_link',
    srLink: 'sr_link',
    cpData: 'cp_data',
    daData: 'da_data',
    plesk12Data: 'plesk12_data',
    cpuGraphData: 'cpu_graph_data',
  },
})
