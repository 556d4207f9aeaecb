/** Prices leave the portal as text. */
const part = (id: number, short_desc: string, price: number) =>
  ({ id, short_desc, monthly_price: price.toFixed(2), monthly_price_display: `$${price.toFixed(2)}` })

export type Part = ReturnType<typeof part>

const cpu = (base: Part, img: string, num_cpus: number, num_cores: number, speed: string | undefined, [max_lff, max_sff, max_nve]: number[], drive?: number) =>
  ({ ...base, img, num_cpus, num_cores, speed, max_lff, max_sff, max_nve, drive })

/** Equal numbers of large and small bays are shared. */
export const cpus = [
  cpu(part(34, 'Entry E4', 49), 'xeon-e3.png', 1, 4, '3.4', [4, 4, 0], 12),
  cpu(part(41, 'Compact C4', 35), 'atom_icon.jpg', 1, 4, undefined, [0, 2, 0]),
  cpu(part(58, 'Performance P8', 89), 'ryzen.png', 1, 8, '4.2', [2, 2, 4], 21),
  cpu(part(72, 'Dual Storage S24', 159), 'xeon-2x.png', 2, 24, '2.6', [12, 2, 2], 14),
  cpu(part(107, 'Compute X64', 389), 'epyc.png', 1, 64, '2.9', [2, 8, 4], 21),
  cpu(part(110, 'Dual Compute G64', 1249.5), 'xeongold.png', 2, 64, '3.1', [4, 4, 8], 22),
]

export const memory = [part(1, '32GB', 0), part(2, '64GB', 20.5), part(3, '128GB', 55)]

export const drives = [
  { ...part(12, '2TB SATA', 8), drive_type: 'lff' },
  { ...part(14, '16TB SATA', 30), drive_type: 'lff' },
  { ...part(17, '1TB SSD', 12.5), drive_type: 'sff' },
  { ...part(21, '1TB NVMe', 15), drive_type: 'nve' },
  { ...part(22, '4TB NVMe', 45), drive_type: 'nve' },
]

export const options = {
  bandwidth: [part(3, '1 Gbit/s, 150 TB', 0), part(10, '1 Gbit/s unmetered', 39), part(15, '10 Gbit/s unmetered', 349)],
  ips: [part(5, '1 IPv4 address', 0), part(6, '5 IPv4 addresses', 12.5), part(9, '13 IPv4 addresses', 32)],
  os: [part(1, 'AlmaLinux', 0), part(2, 'Ubuntu', 0), part(4, 'FreeBSD', 0), part(7, 'Windows Server', 30)],
  cp: [{ ...part(0, 'None', 0), types: [1, 2, 4] }, { ...part(5, 'cPanel', 45), types: [1] }, { ...part(6, 'DirectAdmin', 29), types: [1, 2] }],
  raid: [part(0, 'No RAID', 0), part(1, 'Software RAID 1', 0), part(2, 'Hardware RAID', 40)],
}

export const regions = [{ region_id: 2, region_name: 'New Jersey' }, { region_id: 9, region_name: 'Los Angeles' }, { region_id: 11, region_name: 'Dallas' }]

export const offers = [
  { name: 'Starter Box', description: '4 cores at 3.4 GHz\n32GB RAM\n2 x 1TB SSD', amount: 99, server_region_id: '2' },
  { name: 'Big Box & More', description: '<b>24 cores</b> at 2.6 GHz<br>128GB RAM\n4 x 16TB SATA', amount: '279.50', server_region_id: '11' },
]

export const saleAssets = [
  { id: 4711, CPU: ['Performance P8'], Memory: ['64GB'], HD: ['1TB NVMe', '2TB SATA'], Bandwidth: ['1 Gbit/s, 150 TB'], IPs: ['1 IPv4 address'], Region: 'New Jersey', price: '84.00' },
  { id: 4712, CPU: ['Entry E4'], Memory: ['32GB'], HD: ['1TB SSD'], Bandwidth: [], IPs: [], Region: 'New Jersey', price: 45 },
]
