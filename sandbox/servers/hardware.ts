import type { Row } from '../sample'

type Lease = { authenticated: boolean; power: boolean } | undefined

/** The first server has an asset in each state of a lease; the third has none at all. */
function leasesOf(id: number): Lease[] {
  const running = { authenticated: true, power: true }
  if (id === 80) return [running, { authenticated: true, power: true }, { authenticated: false, power: false }, undefined]
  return id === 82 ? [] : [running]
}

/** What stands in the rack for a server: nothing before it is active. */
export function hardwareOf({ server_id, server_hostname, server_status }: Row) {
  const id = Number(server_id)
  const leases = server_status === 'active' ? leasesOf(id) : []
  const address = (host: number) => `198.18.${id % 256}.${host}`
  const isLarge = id === 80

  /** The VLANs of each switch port, by their place among the server's networks. */
  const ports = leases.length === 0 ? [] : isLarge ? [[0, 1], [2]] : [[0]]
  const vlans = Object.fromEntries(ports.flat().map((place) => [id * 10 + place, {
    network: `${address(place * 8)}/29`,
    netmask: '255.255.255.248',
    gateway: address(place * 8 + 1),
    first_usable: address(place * 8 + 2),
    hostmax: address(place * 8 + 6),
    primary: place === 0,
  }]))
  const switchports = Object.fromEntries(ports.map((places, index) => [id * 100 + index, {
    switch: `edge${index + 1}`,
    port: `Ethernet1/${id % 48}`,
    vlans: places.map((place) => id * 10 + place),
  }]))
  const assets = Object.fromEntries(leases.map((lease, index) => [3000 + id * 10 + index, {
    id: 3000 + id * 10 + index,
    order_id: id,
    hostname: index === 0 ? server_hostname : `node${index + 1}.${server_hostname}`,
    primary_ipv4: address(index + 2),
    ipmi_ip: `10.8.${id % 256}.${index + 2}`,
    datacenter: 2,
    rack_name: `R${id % 17}`,
    description: '8 cores, 64 GB\n2 x 1 TB SSD',
    lease,
    vlans: index === 0 ? vlans : [],
    switchports: index === 0 ? switchports : [],
  }]))
  const vlans6 = isLarge ? [{ vlans6_networks: '2001:db8:80::/64' }, { vlans6_networks: '2001:db8:81::/64' }] : []
  return { assets, vlans, vlans6, switchports }
}
