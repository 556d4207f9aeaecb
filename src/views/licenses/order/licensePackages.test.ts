import { expect, test } from 'vitest'
import type { PackageRow } from '@/components/services/order/usePackageOrder'
import { licensePackages, tidyName } from './licensePackages'

test.each([
  ['litespeed', 5054, 'litespeed 2-CPU LiteSpeed Edition', '2-CPU LiteSpeed Edition'],
  ['directadmin', 10945, 'DirectAdmin Lite', 'Lite'],
  ['parallels', 10677, 'PLESK V12 Web Pro', 'Web Pro'],
  ['parallels', 10678, 'Web Host', 'Web Host'],
  ['cpanel', 10682, 'Premier Cloud Metal', 'Premier Cloud Metal Server'],
  ['cpanel', 10769, 'Admin Cloud 5', 'Admin 5 VPS'],
  ['softaculous', 5006, 'Softaculous', 'Softaculous Server (External)'],
  ['softaculous', 5007, 'Softaculous VPS', 'Softaculous VPS (External)'],
  ['cloudlinux', 5032, 'Cloud Linux', 'Cloud Linux'],
])('%s names package %i, "%s", as "%s"', (tag, id, name, tidied) => {
  expect(tidyName(tag, id, name)).toBe(tidied)
})

const row = (services_id: number, fields: Partial<PackageRow> = {}): PackageRow => ({
  services_id, services_name: '', services_cost: 1, services_category: 7, services_buyable: true, services_hidden: false, services_field2: '', ...fields,
})
const categories = { 9: { category_tag: 'litespeed' }, 7: { category_tag: 'litespeed' } }
const offered = (tag: string, rows: PackageRow[]) => licensePackages(tag, rows, categories).map(({ services_id }) => services_id)

test('a type offers the packages of its first category, the lowest id first', () => {
  expect(offered('litespeed', [row(5058), row(5053, { services_category: '7' }), row(5054, { services_category: 9 })])).toEqual([5053, 5058])
})

test.each([
  ['not enabled', 'litespeed', row(5055)],
  ['not for sale', 'litespeed', row(5053, { services_buyable: false })],
  ['hidden', 'litespeed', row(5053, { services_hidden: true })],
  ['not known to be visible', 'litespeed', row(5053, { services_hidden: null })],
  ['of no category, for a type that has none', 'cpanel', row(5053, { services_category: 0 })],
])('a package that is %s isn\'t offered', (_, tag, candidate) => {
  expect(offered(tag, [candidate])).toEqual([])
})
