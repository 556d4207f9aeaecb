import { expect, test } from 'vitest'
import { fieldLabel, filterResults, readRows, readSearch, splitHighlight } from './search'

const tables = {
  0: { id: 'vps_id', table: 'vps', label: 'VPS', link: '/vps/', search: ['vps_id', 'vps_hostname', 'vps_ip'], extra: ['vps_status'], prefix: 'vps' },
  1: { id: 'server_id', table: 'floating_ips', link: '/servers/', search: ['server_hostname'], extra: null },
  // One that the portal has left half empty.
  2: { id: 'ssl_id', table: 'ssl', link: '/ssl/', search: null },
}
const entries = readRows(readSearch({
  tables,
  results: [
    [0, 'active', '12', 'Web(1).example.com', ' 192.0.2.10 ', 'note', 7],
    [0, null, 13, '', '192.0.2.12'],
    [1, '12', 'db.example.com'],
    [9, '12', 'of a table that nobody knows'],
    null,
  ],
}))

test('rows are read by their tables', () => {
  expect(entries.map(({ type, route, fields }) => ({ type, route, fields }))).toEqual([
    {
      type: 'VPS',
      route: '/vps/12',
      fields: [
        { label: 'Hostname', value: 'Web(1).example.com' },
        { label: 'IP', value: '192.0.2.10' },
        { value: 'note' },
        { label: 'Status', value: 'active' },
      ],
    },
    { type: 'VPS', route: '/vps/13', fields: [{ label: 'IP', value: '192.0.2.12' }] },
    { type: 'Floating Ips', route: '/servers/12', fields: [{ label: 'Server Hostname', value: 'db.example.com' }] },
  ])
})

test.each([
  ['12', ['/vps/12', '/vps/13'], 'an id counts only where the table searches it, and only as text'],
  ['web(', ['/vps/12'], 'no character has a meaning of its own'],
  ['EXAMPLE', ['/vps/12', '/servers/12'], 'case is ignored'],
  ['db ', [], 'blanks count'],
  ['active', [], 'extra values are only shown'],
])('"%s" finds %j: %s', (text, routes) => {
  expect(filterResults(entries, text).map(({ route }) => route)).toEqual(routes)
})

test.each([
  ['vps_hostname', 'vps', 'Hostname'],
  ['vps_ip', 'vps', 'IP'],
  ['vps_hostname', undefined, 'Vps Hostname'],
  ['ID', undefined, 'Id'],
  ['ipv6_2nd-address', undefined, 'Ipv6 2nd-Address'],
])('%s with the prefix %s is labelled %s', (name, prefix, label) => {
  expect(fieldLabel(name, prefix)).toBe(label)
})

test.each([
  ['web1.WEB', 'web', '[web]1.[WEB]'],
  ['a(b)', '(', 'a[(]b)'],
  ['web1', '', 'web1'],
  ['web1', '.', 'web1'],
])('in %s the text "%s" is marked as %s', (value, text, marked) => {
  const parts = splitHighlight(value, text)
  expect(parts.map((part) => (part.match ? `[${part.text}]` : part.text)).join('')).toBe(marked)
})
