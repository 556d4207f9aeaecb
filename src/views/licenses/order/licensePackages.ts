import type { OrderOptions, PackageRow } from '@/components/services/order/usePackageOrder'

/** The portal lists more packages than may be ordered here. */
const enabledServices = new Set([
  11482, 11475, 11468, 10945, 10952, 10959, 10966, 10973, 10980, 10987, 10994, 5032, 5034, 10677, 10678, 10679, 10680, 10681,
  11524, 11531, 11538, 5054, 5058, 5060, 5053, 5057, 5059, 10682, 10769, 5006, 5007,
])

const cpanelForServers = 10682
const softaculousForServers = 5006

/** A package's name as it reads below the name of its type. */
export function tidyName(tag: string, id: number, name: string): string {
  switch (tag) {
    case 'litespeed': return name.replace(/LiteSpeed /i, '')
    case 'directadmin': return name.replace(/DirectAdmin /i, '')
    case 'parallels': return name.replace(/Plesk v12 /i, '')
    case 'cpanel': return id === cpanelForServers ? `${name} Server` : `${name.replace(/Cloud /i, '')} VPS`
    case 'softaculous': return id === softaculousForServers ? `${name} Server (External)` : `${name} (External)`
    default: return name
  }
}

/** What can be ordered of one type, the lowest id first. */
export function licensePackages(tag: string, packages: PackageRow[], categories: OrderOptions['serviceCategories']): PackageRow[] {
  const category = Object.keys(categories).find((id) => categories[id]?.category_tag === tag)
  return packages
    .filter((row) => String(row.services_category) === category && enabledServices.has(row.services_id))
    .filter((row) => row.services_buyable && row.services_hidden === false)
    .sort((a, b) => a.services_id - b.services_id)
    .map((row) => ({ ...row, services_name: tidyName(tag, row.services_id, row.services_name) }))
}
