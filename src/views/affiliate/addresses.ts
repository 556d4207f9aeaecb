import { settings } from '@/settings'

const site = settings.publicSite
const enc = encodeURIComponent

export const bannerAlt = 'Vantorellix Web Hosting and VPS'

export interface Target {
  /** Where the link leads. Nothing chosen is the home page. */
  landing?: '' | 'home' | 'vps' | 'webhosting' | 'custom'
  /** The tracking keyword. */
  sid?: string
  customUrl?: string
}

/** The link that credits its visitors to a customer. */
export function referralUrl(customer: number, { landing = '', sid = '', customUrl = '' }: Target = {}): string {
  const isProduct = landing === 'vps' || landing === 'webhosting'
  const query = [isProduct && `id=${customer}`, sid && `sid=${enc(sid)}`, landing === 'custom' && `url=${enc(customUrl)}`].filter(Boolean).join('&')
  return `${site}/${isProduct ? landing : `r/${customer}`}${query && `?${query}`}`
}

export const usefulLinks = (customer: number) => [
  { page: 'Default Home Page', link: referralUrl(customer) },
  { page: 'VPS Page', link: referralUrl(customer, { landing: 'vps' }) },
  { page: 'Web Hosting Page', link: referralUrl(customer, { landing: 'webhosting' }) },
  // Not encoded: it is an example to be read and changed.
  { page: 'Custom URL', link: `${referralUrl(customer)}?url=${site}/blog/` },
  { page: 'VPS Page With Tracking Keyword', link: referralUrl(customer, { landing: 'vps', sid: 'Mailing-List' }) },
]

export const landingPageUrl = (customer: number) => `${site}/dock/vps-${enc(customer)}.html`

/** The name can come from a crafted address, and ends up in what the affiliate publishes. */
export const imageSrc = (image: string) => `${site}/logos/${enc(image)}`

export const bannerPath = (image: string) => `/affiliate/banners/${enc(image)}`

export const htmlCode = (customer: number, image: string, target: Target) =>
  `<a href="${referralUrl(customer, target)}"><img src="${imageSrc(image)}" alt="${bannerAlt}"></a>`
