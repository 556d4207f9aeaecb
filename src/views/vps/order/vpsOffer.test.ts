import { expect, test } from 'vitest'
import { builtInOptions, offeredSystems, resources } from './vpsOffer'

const templates = { kvm: { ubuntu: { u22: '22.04', u24: '24.04' }, debian: { d13: '13' }, bare: {} }, lxc: {} }

test.each([
  ['kvm', 'ubuntu', 'u22', 'ubuntu', 'u22'],
  ['kvm', 'ubuntu', 'd13', 'ubuntu', 'u24'],
  ['kvm', 'centos', 'c9', 'bare', ''],
  ['lxc', 'ubuntu', 'u22', 'ubuntu', ''],
  ['xen', 'ubuntu', '', 'ubuntu', ''],
])('on %s the choice of %s %s comes to %s %s', (vpsPlatform, osDistro, osVersion, distro, version) => {
  expect(offeredSystems({ templates }, { vpsPlatform, osDistro, osVersion }).choice).toEqual({ osDistro: distro, osVersion: version })
})

test.each([
  [{}, { vpsPlatform: 'hyperv', slices: 2 }, { storage: '60 GB', memory: '4096 MB', transfer: '4000 Gb' }],
  [{ bwSlice: 300 }, { vpsPlatform: 'kvmstorage', slices: 3 }, { storage: '3000 GB', transfer: '900 Mb' }],
  [{ bwTotal: 1 }, { vpsPlatform: 'kvm', slices: 1 }, { transfer: '2000 Mbps' }],
])('with %j, %j has %j', (options, choice, expected) => {
  expect(resources({ ...builtInOptions, ...options }, choice)).toMatchObject(expected)
})
