import { amount, listOf, optional } from '@/helpers/portal/fieldsOf'
import { defineServiceStore, servicePackage, serviceRecord } from './defineServiceStore'

const record = {
  ...serviceRecord,
  serviceInfo: {
    license_id: 0,
    license_type: 0,
    license_currency: 'USD',
    license_order_date: '',
    license_custid: 0,
    license_ip: '',
    license_status: '',
    license_hostname: '',
    license_key: '',
    license_invoice: 0,
    license_coupon: 0,
    license_extra: '',
  },
  /** The second text is the activation key, for the packages that have one. */
  serviceExtra: optional(listOf('')),
  /** Only a cPanel license has it. The status is markup. */
  serviceOverviewExtra: { cPanel_Accounts: '', cPanel_Status: '' },
  serviceType: { ...servicePackage('licenses'), services_cost: amount },
}

export const useLicenseStore = defineServiceStore('license', {
  segment: 'licenses',
  record,
  names: { serviceOverviewExtra: 'service_overview_extra' },
  list: 'licenseList',
})
