type Field = { name: string; label: string } & (
  | { type: 'text' | 'password'; placeholder: string; help?: string }
  | { type: 'choice'; initial: 'yes' | 'no' }
)

const username = { type: 'text', label: 'Registered Username / Email / ID', placeholder: 'Enter Registered Username / E-mail / ID' } as const
const password = { type: 'password', label: 'Password', placeholder: 'Enter Password' } as const

/** What the staff need to know to move a website, in the order in which it is asked and sent. */
export const migrationSections: { title: string; icon?: string; fields: Field[] }[] = [
  {
    title: 'Current Web Host Info',
    icon: 'fas fa-circle-info',
    fields: [
      { name: 'custPortal', type: 'text', label: 'Customer Portal URL', placeholder: 'Enter Customer Portal URL', help: 'For Example: portal.example.com' },
      { name: 'regEmail', ...username },
      { name: 'password', ...password },
      { name: 'ctrlPanel', type: 'text', label: 'Control Panel URL', placeholder: 'Enter Control Panel URL', help: 'For Example: example.com/cpanel' },
      { name: 'ftpUsername', type: 'text', label: 'FTP / Control Panel Username', placeholder: 'Enter FTP / Control Panel Username' },
      { name: 'ftpPassword', type: 'password', label: 'FTP / Control Panel Password', placeholder: 'Enter FTP / Control Panel Password' },
      { name: 'siteBusyMig', type: 'choice', initial: 'yes', label: 'If the site is live/busy site having high traffic, can we set a holding page during migration?' },
      { name: 'splReqMig', type: 'choice', initial: 'no', label: 'Does this site have special requirements like PHP Version / Modules?' },
    ],
  },
  {
    title: 'Domain Registry Information',
    fields: [
      { name: 'domainReg', type: 'choice', initial: 'yes', label: 'Do you also want us to help you transfer the domain name registration?' },
      { name: 'dataMig', type: 'choice', initial: 'yes', label: 'Do you want us to update the name servers as soon as we finish the data migration?' },
      { name: 'domainRegPortal', type: 'text', label: 'Domain Registry Customer Portal', placeholder: 'Domain Registry Customer Portal' },
      { name: 'domainRegEmail', ...username },
      { name: 'domainRegPassword', ...password },
    ],
  },
]

export const emptyMigration = (): Record<string, string> => Object.fromEntries(
  migrationSections.flatMap(({ fields }) => fields).map((field) => [field.name, field.type === 'choice' ? field.initial : '']),
)
