import { expect, test } from 'vitest'
import { builtInOptions, initialChoice } from './vpsOffer'
import { type PriceInputs, vpsPrice } from './vpsPrice'

const linux: PriceInputs = {
  ...builtInOptions,
  ...initialChoice,
  templates: { kvm: { ubuntu: { u24: '24.04' } }, kvmstorage: { ubuntu: { u24: '24.04' } }, hyperv: { windows: { w22: '2022' } } },
  couponInfo: {},
}
const percent = (amount: number | string, onetime: number | string = 0) => ({ applies: true, type: 1, amount, onetime })
const off = (amount: number | string, onetime = 0) => ({ applies: true, type: 2, amount, onetime })
const fixed = (amount: number | string, onetime = 0) => ({ applies: true, type: '3', amount, onetime })

test.each<[name: string, inputs: Partial<PriceInputs>, total: string, monthly: number, texts?: Partial<ReturnType<typeof vpsPrice>>]>([
  ['one slice', {}, '$6.00', 6, { sliceCostHtml: '$6 Per Slice', couponPriceText: '', cycleDiscountText: '' }],
  ['location 3', { location: '3' }, '$18.00', 18, { sliceCostHtml: '$18 Per Slice' }],
  ['a server for thousands', { checkedCosts: { sliceCost: '1,250.00', serviceCost: '2,500.00', monthlyServiceCost: '2,500.00' } }, '$2500.00', 2500, { sliceCost: '1,250.00' }],
  ['the platform\'s own price', { vpsPlatform: 'hyperv', vpsSliceHypervCost: 10 }, '$10.00', 10],
  ['an SSD', { vpsPlatform: 'openvz', templates: { openvz: { ubuntu: {} } }, curSsd: 1, vpsSliceSsdOvzCost: 9 }, '$9.00', 9],
  ['a control panel', { slices: 4, curControl: 'da' }, '$32.00', 24, { totalCost: 32, controlCost: 8, renewalCost: 32 }],
  ['20% off for ever', { slices: 2, couponInfo: percent(20) }, '$9.60', 9.6, { sliceCost: 4.8, couponPriceLabel: 'Coupon Discount', couponPriceText: '20% Off' }],
  ['20% off at first', { slices: 3, couponInfo: percent('20', 1) }, '$14.40', 18, { totalCost: 14.4, couponPriceLabel: 'Coupon First Month Discount' }],
  ['half off the first slice', { slices: 2, couponInfo: off('0.01') }, '$9.00', 12, { sliceCost: 6, couponPriceText: '50% Off' }],
  ['that coupon elsewhere', { vpsPlatform: 'kvmstorage', slices: 2, couponInfo: off(0.01) }, '$11.99', 12, { couponPriceText: '-$0.01' }],
  ['a fixed price', { slices: 3, couponInfo: fixed('1', 1) }, '$3.00', 18, {
    sliceCostHtml: '<s class="text-danger">$6</s> Per Slice', couponPriceLabel: 'Coupon First Month Price', couponPriceText: '$1 per slice',
  }],
  ['a cent at least', { couponInfo: percent(99.9) }, '$0.01', 0.01],
  ['nothing at all', { couponInfo: percent(100) }, '$0.00', 0],
  ['a worthless code', { couponInfo: { type: 1, amount: 50 } }, '$6.00', 6, { couponPriceLabel: '' }],
  ['a year', { period: 12 }, '$64.80', 5.4, { cycleDiscountText: '10% Off' }],
  ['a year with a panel', { period: 12, curControl: 'cpanel' }, '$304.80', 5.4, { renewalCost: 25.4 }],
  ['three years and a coupon', { period: 36, slices: 2, couponInfo: percent(50, 1) }, '$340.80', 9.6],
  ['nothing on offer', { templates: {}, curControl: 'cpanel' }, '$0.00', 6, { sliceCostHtml: '$6 per slice' }],
  ['what the portal says', { slices: 2, curControl: 'da', checkedCosts: { sliceCost: '5.50', serviceCost: '11.00', monthlyServiceCost: 12 } }, '$19.00', 12, {
    sliceCost: '5.50', renewalCost: 20,
  }],
  ['what the portal writes', { checkedCosts: { sliceCost: '12.50', serviceCost: '12.50', monthlyServiceCost: '12.50' } }, '$12.50', 12.5, {
    sliceCost: '12.50', totalCost: '12.50', renewalCost: '12.50',
  }],
  ['prices with their currency', { checkedCosts: { sliceCost: '$12.50', serviceCost: '$12.50' }, couponInfo: off('$2.00') }, '$12.50', 4, {
    sliceCost: '$12.50', totalCost: '$12.50', couponPriceText: '-$2.00',
  }],
  ['what the portal leaves out', { slices: 2, checkedCosts: { serviceCost: 10 } }, '$10.00', 12],
])('%s', (_, inputs, total, monthly, texts = {}) => {
  expect(vpsPrice({ ...linux, ...inputs })).toMatchObject({ totalCostDisplay: total, monthlyServiceCost: monthly, ...texts })
})
