export const categories = { cpanel: 500, parallels: 501, litespeed: 502, softaculous: 503, cloudlinux: 504, directadmin: 506, withActivationKey: 507 }

const offer = (services_id: number, services_category: number, services_name: string, services_cost: string, fields: object = {}) => ({
  services_id, services_category, services_name, services_cost, services_buyable: '1', services_hidden: '0', services_field2: '', services_module: 'licenses', ...fields,
})
const details = (...lines: string[]) => ({ services_field2: `<ul>${lines.map((line) => `<li>${line}</li>`).join('')}</ul>` })

export const packages = [
  offer(5006, categories.softaculous, 'Softaculous', '2.50'),
  offer(5007, categories.softaculous, 'Softaculous VPS', '1.50'),
  offer(5032, categories.cloudlinux, 'CloudLinux License', '14.00'),
  offer(5053, categories.litespeed, 'LiteSpeed VPS', '12.00', details('<b>1</b> worker', '2 GB of memory')),
  offer(5054, categories.litespeed, 'LiteSpeed 2-CPU', '38.00', details('<b>2</b> workers', 'Any amount of memory')),
  offer(10677, categories.parallels, 'Plesk v12 Web Admin', '9.00'),
  offer(10678, categories.parallels, 'Plesk v12 Web Pro', '15.00'),
  offer(10682, categories.cpanel, 'cPanel Premier', '45.00'),
  offer(10769, categories.cpanel, 'cPanel Admin Cloud 5 Accounts', '22.00'),
  offer(10945, categories.directadmin, 'DirectAdmin Lite', '15.00', details('<b>10</b> accounts', '50 domains')),
  offer(11468, categories.directadmin, 'DirectAdmin Standard', '29.00', details('Any number of accounts and domains')),
  // None of these is offered.
  offer(5001, categories.cpanel, 'cPanel Legacy', '11.00'),
  offer(5034, categories.cloudlinux, 'CloudLinux Trial', '1.00', { services_buyable: '0' }),
  offer(10952, categories.directadmin, 'DirectAdmin Staff', '2.00', { services_hidden: '1' }),
  offer(5070, categories.withActivationKey, 'Server Backup Agent', '6.00'),
]

export const packageOf = (id: unknown) => packages.find(({ services_id }) => String(services_id) === String(id))
