interface MenuLink {
  text: string
  link: string
  icon: string
}

interface Submenu {
  text: string
  menu: 'billing' | 'settings'
  icon: string
  /** The beginnings of the paths that belong to the submenu. */
  activecheck: string[]
}

export const main: (MenuLink | Submenu)[] = [
  { text: 'common.menu.dashboard', link: '/', icon: 'fas fa-tachometer-alt' },
  { text: 'common.menu.domains', link: '/domains', icon: 'fas fa-globe' },
  { text: 'common.menu.dnsManager', link: '/dns', icon: 'fas fa-atom' },
  { text: 'common.menu.vps', link: '/vps', icon: 'fas fa-cloud-meatball' },
  { text: 'common.menu.storage', link: '/backups', icon: 'fas fa-warehouse' },
  { text: 'common.menu.mail', link: '/mail', icon: 'fas fa-envelope-open-text' },
  { text: 'common.menu.licenses', link: '/licenses', icon: 'fas fa-id-card' },
  { text: 'common.menu.webhosting', link: '/websites', icon: 'far fa-window-maximize' },
  { text: 'common.menu.floatingIps', link: '/floating_ips', icon: 'fas fa-cloud-meatball' },
  { text: 'common.menu.scrubIps', link: '/scrub_ips', icon: 'fas fa-filter' },
  { text: 'common.menu.rapidDeployServers', link: '/qs', icon: 'fas fa-cloud' },
  { text: 'common.menu.servers', link: '/servers', icon: 'fas fa-server' },
  { text: 'common.menu.affiliateSystem', link: '/affiliate', icon: 'fas fa-handshake' },
  { text: 'common.menu.tickets', link: '/tickets', icon: 'fas fa-ticket-alt' },
  {
    text: 'common.menu.billing',
    menu: 'billing',
    icon: 'fas fa-file-invoice',
    activecheck: ['cart', 'invoices', 'payment_types', 'prepays'],
  },
  {
    text: 'common.menu.settings',
    menu: 'settings',
    icon: 'fas fa-cog',
    activecheck: ['account/settings', 'account/username', 'account/pass'],
  },
]

export const submenus: Record<Submenu['menu'], MenuLink[]> = {
  billing: [
    { text: 'common.menu.cart', link: '/cart', icon: 'fas fa-shopping-cart' },
    { text: 'common.menu.viewInvoices', link: '/invoices', icon: 'fas fa-receipt' },
    { text: 'common.menu.creditCards', link: '/payment_types', icon: 'fas fa-credit-card' },
    { text: 'common.menu.prePaidFunds', link: '/prepays', icon: 'fas fa-cash-register' },
  ],
  settings: [
    { text: 'common.menu.accountSettings', link: '/account/settings', icon: 'fas fa-user-shield' },
    { text: 'common.menu.changeLogin', link: '/account/username', icon: 'fas fa-user-edit' },
    { text: 'common.menu.changePassword', link: '/account/pass', icon: 'fas fa-user-lock' },
  ],
}

/** Whether a path's first segment, or its first two, stand among the given ones. */
export function isActive(path: string, activecheck: string[]): boolean {
  const [, area = '', screen = ''] = path.split('/')
  return activecheck.includes(area) || activecheck.includes(`${area}/${screen}`)
}
