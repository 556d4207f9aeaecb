import { expect, test } from 'vitest'
import { fieldsOf } from '@/helpers/portal/fieldsOf'
import { cartRow } from './cartRows'
import { getServerComment, serverDetails } from './serverNote'

const hds = [{ id: 5, short_desc: '1 TB SSD' }, { id: 7, short_desc: '4 TB HDD' }]

test.each([
  { server: { server_comment: 'Rack 4\nCustomers IP 192.0.2.7\nsecret', server_dedicated_hd1: 5, server_dedicated_hd2: 5 }, note: 'Rack 4<br><br>HD: 2 x 1 TB SSD' },
  { server: { server_comment: '<br>One<br><br>Two' }, note: 'One<br>Two' },
  { server: { server_dedicated_hd1: 5, server_extra: '{"hd":[5,7]}' }, note: '<br>HD: 1 TB SSD, 4 TB HDD' },
  { server: { server_dedicated_hd1: 7, server_extra: 'broken' }, note: '<br>HD: 4 TB HDD' },
  { server: { server_dedicated_hd1: '7' }, note: '' },
])('$server reads $note', ({ server, note }) => {
  const row = fieldsOf(cartRow, { invoices_module: 'servers', invoices_service: '80' })
  const details = fieldsOf(serverDetails, { serverInfo: [{ server_id: 80, ...server }], hds })
  expect(getServerComment(row, details)).toBe(note)
  expect(getServerComment({ ...row, invoices_module: 'vps' }, details)).toBe('')
})
