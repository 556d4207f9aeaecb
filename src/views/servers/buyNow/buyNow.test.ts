import { expect, test } from 'vitest'
import { firstChoice, monthlyTotal, orderBody, readOptions, refusalText, stockOf, summaryLines } from './buyNow'

const a = { CPU: ['P8'], HD: ['SSD', 'HDD'], Bandwidth: ['fast'], IPs: ['one'], price: '84' }
const c = { amount: 99, server_region_id: '9', description: 'Four cores\n32GB' }
const read = (answer: object) => readOptions({
  ips: [{ id: '6', short_desc: 'Five', monthly_price: '12.5' }],
  cp: [{ id: 0, short_desc: 'None', monthly_price: 7 }],
  regions: [{ region_id: 2, region_name: 'East' }, { region_id: 9, region_name: 'West' }],
  ...answer,
})

test.each([
  ['an offer', { c }, { c: 'Box' }, 111.5, 9],
  ['a sale asset', { a, c: [] }, { a: '1' }, 96.5, 2],
  ['both', { a, c }, { c: 'Box', a: '1' }, 111.5, 9],
  ['neither', {}, {}, 12.5, 2],
  ['a credit', { a: { price: -50 } }, { a: '1' }, 0, 2],
  ['an offer without an amount', { c: { description: 'x' } }, { c: 'Box' }, null, 2],
  ['an offer that the answer lacks', {}, { c: 'Box' }, null, 2],
])('total and region of %s', (_, answer, stock, total, region) => {
  const options = read(answer)
  const choice = firstChoice(options)
  expect([monthlyTotal(options, choice, stock), choice.region]).toEqual([total, region])
})

test('the summary lists the asset, the offer, the options and the region', () => {
  const options = read({ a, c })
  expect(summaryLines(options, firstChoice(options)).map((line) => Object.values(line).join('|'))).toEqual([
    'P8|CPU|$0.00', 'SSD|HD|$0.00', 'HDD|HD|$0.00', 'Four cores||$99', '32GB||$0.00', 'Five|IPs|$12.50', 'None|Control Panel|$7.00', 'West|region|$0.00',
  ])
})

test('the price of a sale asset stands on its first line, with the currency that it may bring', () => {
  const options = read({ a: { ...a, price: '$84.00' } })
  expect(summaryLines(options, firstChoice(options)).map(({ price }) => price)).toEqual(['$84.00', '$0.00', '$0.00', '$12.50', '$7.00', '$0.00'])
})

test.each([
  [{ c: 'Big Box' }, '"coupon":"Big Box","assetId":null'],
  [{ a: '4711', c: ['one', 'two'] }, '"assetId":4711'],
  [{ a: 'x' }, '"assetId":null'],
])('the order for %j', (query, stock) => {
  const body = orderBody(stockOf(query), firstChoice(read({})), { hostname: 'h', password: 'p', comments: '' })
  expect(JSON.stringify(body)).toBe(`{"hostname":"h","rootPassword":"p","comments":"","region":2,${stock},"ips":"6","bandwidth":null,"os":null,"cp":0,"raid":null}`)
})

test.each([
  [{ message: 'Gone', text: 'No', errors: ['One'] }, 'Gone'],
  [{ text: 'No', errors: ['One', 'Two'] }, 'No<br><br>One<br>Two'],
  [null, ''],
])('the refusal %j reads "%s"', (answer, text) => {
  expect(refusalText(answer)).toBe(text)
})
