import { anything, listOf, mapOf, numberOrText, optional, reader, type Shaped } from '@/helpers/portal/fieldsOf'
import { pricedPart, regionList } from '../order/parts'

export const option = { ...pricedPart, monthly_price_display: '' }

const includedPart = { short_desc: '', monthly_price_display: '' }

const cpuEntry = {
  id: '',
  img: '',
  short_desc: '',
  num_cpus: '',
  num_cores: '',
  speed: '',
  /** The processor alone. */
  monthly_price_display: '',
  /** With its included memory and drive. */
  monthly_fee: '',
  memory_det: includedPart,
  hd_det: { ...includedPart, id: '' },
}

const texts = listOf('')

const orderConfig = {
  config_li: {
    cpu_li: mapOf({ ...option, max_lff: 0, max_sff: 0, max_nve: 0 }),
    /** These two by CPU first. */
    memory_li: mapOf(mapOf(option)),
    hd_li: mapOf(mapOf({ ...option, drive_type: '' })),
    /** `types` are the operating systems that a control panel runs on. */
    cp_li: mapOf({ ...option, id: optional(numberOrText()), types: texts }),
  },
  cpu: numberOrText(),
  form_values: mapOf(anything),
  /** By the number of cores. */
  cpu_cores: mapOf(listOf(cpuEntry)),
  field_label: mapOf({ name: '' }),
  regions: regionList,
  buy_it_servers: listOf({ name: '', description: '', amount: '' }),
  asset_servers: listOf({ id: '', CPU: texts, Memory: texts, HD: texts, Bandwidth: texts, IPs: texts, Region: '', price: '' }),
  display_showmore: 'no',
}

export type Option = Shaped<typeof option>
export type CpuEntry = Shaped<typeof cpuEntry>
export type ServerOrderConfig = Shaped<typeof orderConfig>

export function readOrderConfig(answer: unknown): ServerOrderConfig {
  // A refusal can come with the status of a success, and must not pass for an offer of nothing.
  if (!reader({ config_li: anything })(answer).config_li) throw answer
  return reader(orderConfig)(answer)
}
