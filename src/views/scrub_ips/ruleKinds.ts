import { sortRows } from '@/helpers/table/sortRows'
import type { CountryMap } from '@/helpers/useCountries'
import type { FilterTypeMap } from '@/stores/scrub_ips.store'
import { errorLead } from './texts'

/** An entry of a list, named by a message key or by a text that isn't translated. */
type Choice = { value: string; label: string } | { value: string; text: string }

type RuleField =
  | { label: string; name: string; initial: string; choices?: Choice[]; required?: boolean }
  /** Shows the scrub IP's own address, which is sent if the field has a name. */
  | { label: string; isAddress: true; name?: string; help?: string }

/** A map orders keys that are numbers by these, not by what they stand for. */
const byName = (countries: CountryMap): Choice[] =>
  sortRows(Object.entries(countries).map(([value, text]) => ({ value, text })), 'text', { byLocale: true })

/** What one kind of rule is made of. Texts and labels are message keys. */
export interface RuleKind {
  icon: string
  texts: Record<'title' | 'create' | 'dialogTitle' | 'none' | 'actions' | 'deleteQuestion', string> & {
    /** Stands for the portal's reason when a delete is rejected. */
    deleteFailed?: string
  }
  /** The headings, by the row's field. */
  columns: Record<string, string>
  fields: RuleField[]
  requests: { create: string; delete: string }
  /** What a delete sends: for each name, the row's field that holds its value. */
  identity: Record<string, string>
  /** Markup before the portal's words when it refuses. */
  refusalLead: string
  closesWhenCreated?: boolean
  closeButtonFirst?: boolean
}

export const GeoFirewallRules = (countries: CountryMap): RuleKind => ({
  icon: 'fas fa-globe',
  texts: {
    title: 'scrub_ips.geoFirewallRules.title',
    create: 'scrub_ips.geoFirewallRules.createNew',
    dialogTitle: 'scrub_ips.geoFirewallRules.createNewGeoRule',
    none: 'scrub_ips.geoFirewallRules.noRulesFound',
    actions: 'common.labels.actions',
    deleteQuestion: 'scrub_ips.geoFirewallRules.deleteGeoRuleConfirm',
    deleteFailed: 'scrub_ips.geoFirewallRules.unableToDeleteRule',
  },
  columns: {
    destination_ip: 'scrub_ips.geoFirewallRules.destinationIp',
    dest: 'scrub_ips.geoFirewallRules.destinationPort',
    src_country_code: 'scrub_ips.geoFirewallRules.sourceCountry',
    src_asn: 'scrub_ips.geoFirewallRules.sourceAsn',
    xdp_action: 'scrub_ips.geoFirewallRules.xdpAction',
  },
  fields: [
    { label: 'scrub_ips.geoFirewallRules.destinationIp', isAddress: true },
    { label: 'scrub_ips.geoFirewallRules.portNo', name: 'destination_port', initial: '80' },
    {
      label: 'scrub_ips.geoFirewallRules.selectCountry', name: 'country_code', initial: '', required: true,
      choices: [{ value: '', label: 'scrub_ips.geoFirewallRules.selectCountry' }, ...byName(countries)],
    },
    { label: 'scrub_ips.geoFirewallRules.asn', name: 'asn', initial: '' },
    {
      label: 'scrub_ips.geoFirewallRules.xdpAction', name: 'xdp_action', initial: '1', required: true,
      choices: [{ value: '1', label: 'scrub_ips.geoFirewallRules.block' }, { value: '0', label: 'scrub_ips.geoFirewallRules.whitelist' }],
    },
  ],
  requests: { create: 'create_geo_rule', delete: 'delete_geo_rule' },
  identity: { rule_id: 'id' },
  refusalLead: errorLead,
  closeButtonFirst: true,
})

export const FirewallRules: RuleKind = {
  icon: 'fas fa-shield-halved',
  texts: {
    title: 'scrub_ips.firewallRules.title',
    create: 'scrub_ips.firewallRules.createNew',
    dialogTitle: 'scrub_ips.firewallRules.createNewFirewall',
    none: 'scrub_ips.firewallRules.noRulesFound',
    actions: 'common.labels.actions',
    deleteQuestion: 'scrub_ips.firewallRules.deleteRuleConfirm',
  },
  columns: {
    protocol_id: 'scrub_ips.firewallRules.protocol',
    destination_ip: 'scrub_ips.firewallRules.destinationIp',
    destination_port: 'scrub_ips.firewallRules.destinationPort',
    source_ip: 'scrub_ips.firewallRules.sourceIp',
    source_port: 'scrub_ips.firewallRules.sourcePort',
    xdp_action: 'scrub_ips.firewallRules.xdpAction',
  },
  fields: [
    { label: 'scrub_ips.firewallRules.destinationIp', isAddress: true, name: 'destination_ip', help: 'scrub_ips.firewallRules.ipRequired' },
    { label: 'scrub_ips.firewallRules.destinationPort', name: 'destination_port', initial: '80' },
    { label: 'scrub_ips.firewallRules.protocol', name: 'protocol_id', initial: '1', choices: [{ value: '1', text: 'TCP' }, { value: '2', text: 'UDP' }] },
    { label: 'scrub_ips.firewallRules.sourceIp', name: 'source_ip', initial: '0' },
    { label: 'scrub_ips.firewallRules.sourcePort', name: 'source_port', initial: '0' },
    {
      label: 'scrub_ips.firewallRules.xdpAction', name: 'xdp_action', initial: '1',
      choices: [{ value: '1', label: 'scrub_ips.firewallRules.block' }, { value: '0', label: 'scrub_ips.firewallRules.whitelist' }],
    },
  ],
  requests: { create: 'create_rule', delete: 'delete_rule' },
  identity: { rule_id: 'id' },
  refusalLead: errorLead,
}

export const Filters = (types: FilterTypeMap): RuleKind => ({
  icon: 'fas fa-link',
  texts: {
    title: 'scrub_ips.filters.title',
    create: 'scrub_ips.filters.createNew',
    dialogTitle: 'scrub_ips.filters.createNewFilter',
    none: 'scrub_ips.filters.noFiltersFound',
    actions: 'common.labels.action',
    deleteQuestion: 'scrub_ips.filters.deleteFilterConfirm',
  },
  columns: {
    filter: 'scrub_ips.filters.filter',
    destination_ip: 'scrub_ips.filters.destinationIp',
    dest: 'scrub_ips.filters.destinationPort',
  },
  fields: [
    {
      label: 'scrub_ips.filters.filterType', name: 'filter_type', initial: '', required: true,
      choices: [{ value: '', label: 'scrub_ips.filters.selectFilterType' }, ...Object.entries(types).map(([value, { name }]) => ({ value, text: name }))],
    },
    { label: 'scrub_ips.filters.ipAddress', isAddress: true },
    { label: 'scrub_ips.filters.portNo', name: 'port', initial: '80' },
  ],
  requests: { create: 'create_filter', delete: 'delete_filter' },
  identity: { filter_type: 'filter_name', port: 'dest' },
  refusalLead: '',
  closesWhenCreated: true,
})
