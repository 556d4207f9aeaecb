import type { RouteLocation, RouteRecordRaw } from 'vue-router'

const fixed = {
  '/contact_info': '/account/info',
  '/change_pass': '/account/pass',
  '/change_username': '/account/username',
  '/account_settings': '/account/settings',
  '/dns_manager': '/dns',
  '/view_domains_list': '/domains',
  '/view_backups_list': '/backups',
  '/view_licenses_list': '/licenses',
  '/view_mail_list': '/mail',
  '/view_quickservers_list': '/qs',
  '/view_servers_list': '/servers',
  '/view_ssl_list': '/ssl',
  '/view_vps_list': '/vps',
  '/view_websites_list': '/websites',
}

/** These name the service in the query value `id`. */
const services = {
  '/dns_editor': '/dns',
  '/view_domain': '/domains',
  '/view_backup': '/backups',
  '/view_license': '/licenses',
  '/view_mail': '/mail',
  '/view_qs': '/qs',
  '/view_server': '/servers',
  '/view_ssl': '/ssl',
  '/view_vps': '/vps',
  '/view_website': '/websites',
}

/** Both /order_<name> and /<name>_order are in use. */
const orders = {
  domain: '/domains',
  backup: '/backups',
  license: '/licenses',
  mail: '/mail',
  qs: '/qs',
  server: '/servers',
  ssl: '/ssl',
  vps: '/vps',
  website: '/websites',
}

function toService({ query }: RouteLocation, area: string): string {
  const id = [query.id].flat()[0]
  return id ? `${area}/${id}` : area
}

/** The addresses of the older portal, which stand in mails and bookmarks. */
export const legacyRoutes: RouteRecordRaw[] = [
  ...Object.entries(fixed).map(([path, redirect]) => ({ path, redirect })),
  ...Object.entries(services).map(([path, area]) => ({ path, redirect: (to: RouteLocation) => toService(to, area) })),
  ...Object.entries(orders).flatMap(([name, area]) =>
    [`/order_${name}`, `/${name}_order`].map((path) => ({ path, redirect: `${area}/order` })),
  ),
]
