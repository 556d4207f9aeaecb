import layers from '@/assets/images/licenses/layers.svg'
import gauge from '@/assets/images/licenses/gauge.svg'
import install from '@/assets/images/licenses/install.svg'
import sites from '@/assets/images/licenses/sites.svg'
import sliders from '@/assets/images/licenses/sliders.svg'
import browserWindow from '@/assets/images/licenses/window.svg'

interface LicenseType {
  /** The portal's tag of the category, and the last segment of the form's address. */
  tag: string
  name: string
  picture: string
  description: string
  /** Its form shows the portal's details of the chosen package. */
  showsDetails?: boolean
  /** Its order takes no coupon. */
  noCoupon?: boolean
  /** Paragraphs to read before ordering. */
  note?: string[]
}

export const licenseTypes: LicenseType[] = [
  {
    tag: 'directadmin',
    name: 'DirectAdmin',
    picture: sliders,
    description: 'A graphical hosting control panel that you use on the web. It suits a server of your own as well as reseller and shared hosting.',
    showsDetails: true,
  },
  {
    tag: 'softaculous',
    name: 'Softaculous',
    picture: install,
    description: 'A commercial library of scripts that install web applications. Pick an application in your control panel, and it is set up for you.',
  },
  {
    tag: 'parallels',
    name: 'Parallel Plesk',
    picture: sites,
    description: 'A professional control panel for servers, sites and applications. It looks after a single site as well as a cloud of many servers.',
  },
  {
    tag: 'cloudlinux',
    name: 'CloudLinux',
    picture: layers,
    description: 'A commercial Linux distribution. It is made for hosting providers whose customers share a server.',
  },
  {
    tag: 'cpanel',
    name: 'cPanel',
    picture: browserWindow,
    description: 'A web hosting control panel that you use in a web browser. Its graphical interface and its automation tools take care of the routine work.',
    noCoupon: true,
    note: [
      'Internal use licenses only. External use will result in cancellation.',
      'If you wish to purchase licenses for use outside our network please visit the license partners website directly.',
    ],
  },
  {
    tag: 'litespeed',
    name: 'LiteSpeed',
    picture: gauge,
    description: 'A proprietary web server. It delivers the sites and applications on your server to their visitors.',
    showsDetails: true,
  },
]
