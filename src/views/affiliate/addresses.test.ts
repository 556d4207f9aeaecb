import { expect, test } from 'vitest'
import { htmlCode, referralUrl, type Target, usefulLinks } from './addresses'

const site = 'https://www.vantorellix.example'

test.each<[Target, string]>([
  [{}, '/r/52'],
  [{ landing: 'home', customUrl: 'left over' }, '/r/52'],
  [{ sid: '  ' }, '/r/52?sid=%20%20'],
  [{ landing: 'vps', sid: 'spring sale' }, '/vps?id=52&sid=spring%20sale'],
  [{ landing: 'webhosting', sid: 'a&b=é' }, '/webhosting?id=52&sid=a%26b%3D%C3%A9'],
  [{ landing: 'custom', customUrl: '' }, '/r/52?url='],
  [{ landing: 'custom', sid: 'news', customUrl: 'https://a.example/blog' }, '/r/52?sid=news&url=https%3A%2F%2Fa.example%2Fblog'],
])('the referral link for %o', (target, path) => {
  expect(referralUrl(52, target)).toBe(site + path)
})

test('every example link carries the customer\'s number', () => {
  expect(usefulLinks(52).map(({ link }) => link.slice(site.length)))
    .toEqual(['/r/52', '/vps?id=52', '/webhosting?id=52', `/r/52?url=${site}/blog/`, '/vps?id=52&sid=Mailing-List'])
})

test.each([
  ['wide_728x90.gif', 'wide_728x90.gif'],
  ['"><script src=//evil>', '%22%3E%3Cscript%20src%3D%2F%2Fevil%3E'],
])('the banner %s stays within its address in the snippet', (image, written) => {
  expect(htmlCode(52, image, {})).toBe(`<a href="${site}/r/52"><img src="${site}/logos/${written}" alt="Vantorellix Web Hosting and VPS"></a>`)
})
