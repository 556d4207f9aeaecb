import type { Exceptions } from './language.ts'

/** The keys of one group, named without it. */
const under = (group: string, names: string) => names.split(/\s+/).map((name) => `${group}.${name}`)

// What several languages have in common.

const vpsOrderHints = under('vps.order', 'hostnamePlaceholder perSlice')
const nameserverChoices = under('domains.nameservers', 'useDefault useCustom nameserver update')
const passwordCounts = under('login', 'atLeast1Uppercase atLeast1Lowercase atLeast1Number atLeast1SpecialChar')
/** What the shortest catalogs leave to English. */
const detailTexts = [
  ...under('scrub_ips.filters', 'selectFilterType unableToCreateFilter unableToDeleteFilter'),
  ...under('scrub_ips.firewallRules', 'createNew destinationPort sourcePort xdpAction ipRequired unableToCreateRule unableToDeleteRule'),
  ...under('scrub_ips.geoFirewallRules', 'createNew destinationPort xdpAction portNo asn unableToCreateRule unableToDeleteRule'),
  ...under('domains.list', 'link exportData toggleDropdown'),
  ...under('domains.view', `title pageTitleWithLink nextInvoiceDate billedFrequency expireDate domainStatus whoisPrivacyIs editWhoisPrivacy
    links nameserverLabel editNameservers editContactInformation name organization address phone domainRegistryLogs noDomainLogFound
    errorsInContactInfo allGoodNoErrors welcomeEmailConfirm`),
  ...under('domains.order', `domainsList checkPrices premiumAvailable premiumTaken transferDomain whoisPrivacyLabel enabled disabled
    whatIsWhoisPrivacy orderSummary oneYear orderType domainTransfer domainRegister agreeToTerms subscriptionAutoRenew
    subscriptionDisclaimer contactSales register transfer premium renewAt searchingDomain loadingDomainFields gotError`),
  ...under('domains.nameservers', `suggestedNameserver nameserverLabel registerNewNameservers registeredNameservers canDelete yes no
    suggestedApplied deleteTitle deleteConfirmQuestion`),
  'domains.contact', 'domains.eppCode',
  ...under('domains.whois', `renewalNote notAvailable domain whoisCost contactPrivacy contactPrivacyDescription1 contactPrivacyDescription2
    contactPrivacyDescription3 contactPrivacyAvailable enableNow confirmOrderTitle confirmOrderMessage placingOrder orderPlaced enableTitle
    enableMessage enablingWhois disableTitle disableMessage disablingWhois`),
  'domains.whoisToggle',
  ...under('domains.lock', 'statusActive activateLock inactivateLock'),
  'domains.dnssec',
  ...under('domains.renew', `tip1 tip2 tip3 whoisCost alreadyRenewed payExistingInvoice confirmRenewal confirmRenewalMessage
    placingRenewalOrder renewalOrderPlaced renewalOrderSuccess loadingRenewalInfo`),
  'domains.transfer',
  ...under('webhosting.view', `hostInfo username ip server notSetYet types linksLabel manualLogin automaticLogin clickHere
    defaultNameservers nameservers externalLinks names websitePreview welcomeEmailConfirm`),
  'webhosting.buyIp', 'webhosting.reverseDns', 'webhosting.downloadBackups',
  ...under('webhosting.migration', `currentWebHostInfo customerPortalUrl portalExample registeredUsername controlPanelUrl
    controlPanelExample ftpUsername ftpPassword holdingPageQuestion specialRequirementsQuestion domainRegistryInfo transferDomainQuestion
    updateNameserversQuestion domainRegistryPortal note1 note2 note3 note4 note5`),
  'licenses.view.welcomeEmailConfirm',
  'ssl.view.welcomeEmailConfirm',
  'mail.view.welcomeEmailConfirm',
  'floating_ips.view.welcomeEmailConfirm',
]

/** Every language with its script, and where it departs from the rules. `Exceptions` explains the fields. */
export const exceptions: Record<string, Exceptions> = {
  de: {
    scripts: ['Latin'],
  },

  en: {
    scripts: ['Latin'],
    // tickets.view.ticketClosed repeats the ticket screen's notice letter for letter.
    characters: ['’'],
  },

  es: {
    scripts: ['Latin'],
    waives: { capitals: ['billing.cart.addCardPrompt'] },
  },

  fi: {
    scripts: ['Latin'],
  },

  he: {
    scripts: ['Hebrew'],
    adds: [...nameserverChoices, ...under('domains.whois', 'registrant admin tech billing')],
    placeholders: { 'domains.nameservers.nameserver': ['n'] },
    latin: ['Authenticator', 'Captcha', 'Floating IP'],
    numbersInWords: [
      ...passwordCounts, ...under('billing.cart', 'oneYear zeroCreditCards'), 'billing.creditCard.verifyBankLogin', 'domains.order.oneYear',
      'quickservers.order.oneMonth',
    ],
    waives: { fixed: ['billing.invoices.id'], address: ['servers.order.hostnameHelp'] },
  },

  hi: {
    scripts: ['Devanagari'],
    lacks: vpsOrderHints,
    adds: [
      ...nameserverChoices,
      ...under('domains.lock', 'locked unlocked lock unlock'),
      ...under('domains.renew', 'years cost renew'),
      ...under('domains.contact', 'firstName lastName organization email phone address1 address2 city state zip country update'),
      ...under('domains.eppCode', 'description request codeSentTo'),
      ...under('domains.whoisToggle', 'enable disable confirm'),
      ...under('domains.dnssec', 'addRecord delete'),
      ...under('domains.transfer', 'eppCode transfer'),
    ],
    placeholders: {
      'domains.nameservers.nameserver': ['n'],
      'domains.renew.years': ['count'],
      'domains.renew.cost': ['cost'],
      'domains.eppCode.codeSentTo': ['email'],
      'domains.dnssec.keyTag': [],
      'domains.dnssec.algorithm': [],
      'domains.dnssec.digestType': [],
      'domains.dnssec.digest': [],
    },
    latin: [
      'API Key', 'Authenticator', 'Captcha', 'Comma-Separated Values', 'Floating IP', 'KVM Storage', 'OpenDocument Spreadsheet', 'PHP Array', 'SSH Key',
      'SSH Public Key', 'Wiki Code',
    ],
    numbersInWords: ['vps.vnc.vncClientNote'],
    waives: { latin: ['common.account.sshKeysDescription'] },
  },

  hy: {
    scripts: ['Armenian'],
    latin: ['Alex Morgan', 'Authenticator', 'Bugs Suck', 'Captcha', 'clipboard', 'Hostname', 'Port', 'premium', 'spam'],
    // The colon serves as the full stop, and the marks of a question or a cry stand inside the sentence.
    marks: { '.': [':'], '?': [':', '։'], '!': [':', '։'], ':': ['՝', '։'] },
    quotes: ['«', '»'],
    waives: { mark: under('common.account', 'twoFactorAuthDescription twoFactorEnabled installAuthenticator') },
  },

  ja: {
    scripts: ['Han', 'Hiragana', 'Katakana'],
    lacks: vpsOrderHints,
    latin: ['Copyright'],
    quotes: ['「', '」'],
    waives: { shape: ['vps.view.reinstallPath'] },
  },

  st: {
    scripts: ['Latin'],
    lacks: [...vpsOrderHints, ...detailTexts],
    numbersInWords: ['billing.cart.zeroCreditCards'],
  },
}
