import type { Fault, Language } from './language.ts'
import { essence } from './letters.ts'

/** Opposites and neighbouring choices, by group: whoever takes one for the other stops a server, or loses a domain. */
const choices: [group: string, ...sets: string[]][] = [
  ['common.buttons', 'cancel delete edit save', 'add remove', 'enable disable', 'start stop restart', 'prev next', 'back next'],
  ['common.buttons', 'download upload', 'login logOut', 'login signUp'],
  ['common.labels', 'yes no', 'active pending expired', 'linked notLinked', 'startIp endIp', 'paidOn paidBy', 'invoiceDate dueDate'],
  ['common.account', 'webAndApi onlyApi'],
  ['login', 'signInUsing signUpUsing', 'noAccountYet alreadyHaveAccount', 'atLeast1Uppercase atLeast1Lowercase atLeast1Number atLeast1SpecialChar'],
  ['login.oauth', 'linkExistingAccount createNewAccount'],
  ['account.changePassword', 'currentPassword newPassword confirmPassword'],
  ['account.changeUsername', 'currentUsername newDesiredUsername'],
  ['affiliate.signups', 'default pending paid failed locked rejected', 'prev next'],
  ['billing.cart', 'all none pastMonth active'],
  ['billing.creditCard', 'verified notVerified', 'addCreditCard updateCreditCard deleteCreditCard', 'sendAuthorization completeAuthorization'],
  ['billing.invoices', 'prev next'],
  ['billing.prepays', 'yes no', 'previous next'],
  ['dns.editor', 'addRecord editRecord deleteRecord'],
  ['dns.manager', 'addDomain deleteDomain'],
  ['domains.list', 'active pending expired'],
  ['domains.lock', 'lockIt unlockIt', 'activateLock inactivateLock'],
  ['domains.nameservers', 'yes no'],
  ['domains.order', 'enabled disabled', 'register transfer', 'registerDomain transferDomain', 'domainRegister domainTransfer'],
  ['domains.order', 'available taken', 'premiumAvailable premiumTaken'],
  ['domains.whois', 'enableTitle disableTitle', 'enableMessage disableMessage', 'enablingWhois disablingWhois', 'whoisEnabled whoisDisabled'],
  ['domains.whoisToggle', 'enableConfirm disableCancelConfirm', 'addonEnabled addonDisabled', 'confirmEnable confirmDisable'],
  ['scrub_ips.firewallRules', 'block whitelist', 'sourceIp destinationIp', 'sourcePort destinationPort'],
  ['scrub_ips.geoFirewallRules', 'block whitelist'],
  ['servers.order', 'addDrive removeDrive', 'showMore showLess'],
  ['servers.view', 'on off cycle reset softReboot'],
  ['tickets.view', 'created updated', 'userLikedReply userDislikedReply', 'postReply closeTicket'],
  ['vps.trafficUsage', 'in out', 'bits bytes', 'today thisMonth thisYear all'],
  ['vps.view', 'totalSpace usedSpace remainingSpace'],
]

/** What a dialog does stands beside the button that leaves it. */
const besideCancel = [
  'common.buttons.submit', 'common.confirm.yes', 'common.confirm.yesCancelIt', 'billing.cart.updateInfo', 'billing.creditCard.sendAuthorization',
  'billing.creditCard.completeAuthorization', 'domains.dnssec.yesRemoveThem', 'domains.nameservers.yesDeleteIt', 'domains.order.placeOrder',
  'domains.renew.goToPayment', 'domains.whois.disableAndCancel',
]

const contrasts: [key: string, other: string][] = [
  ...choices.flatMap(([group, ...sets]) => sets.flatMap((set) => {
    const keys = set.split(' ').map((name) => `${group}.${name}`)
    return keys.flatMap((other, index) => keys.slice(index + 1).map((key): [string, string] => [key, other]))
  })),
  ...besideCancel.map((key): [string, string] => [key, 'common.buttons.cancel']),
]

/** Texts that a customer must be able to tell apart. */
export function* contrastFaults({ texts }: Language): Generator<[key: string, ...Fault]> {
  for (const [key, other] of contrasts) {
    const [text, otherText] = [texts.get(key), texts.get(other)]
    if (text && otherText && essence(text) === essence(otherText)) {
      yield [key, 'contrast', `says the same as ${other}, "${otherText}": they mean different things, so word them differently`]
    }
  }
}

/** From this length on, a translation's length tells whether all of it is there. */
const LONG = 80
/** Set against what the language usually takes: scripts differ fourfold, and the long texts of one language hardly. */
const usualLength = { least: 0.6, most: 1.8 }

/** Finds long texts that lost a statement, or that hold something else. */
export function* lengthFaults({ texts }: Language, english: Language): Generator<[key: string, ...Fault]> {
  const long = [...english.texts].flatMap(([key, { length }]) => {
    const text = texts.get(key)
    return text && length >= LONG ? [{ key, length: text.length, ratio: text.length / length }] : []
  })
  const median = long.map(({ ratio }) => ratio).toSorted((a, b) => a - b)[Math.floor(long.length / 2)] ?? 1
  for (const { key, length, ratio } of long) {
    const measure = `${length} characters, where this language takes about ${Math.round(length / ratio * median)}`
    if (ratio < median * usualLength.least) {
      yield [key, 'length', `is too short for its English text (${measure}): translate every statement, or name a text that is short on purpose in waives.length`]
    }
    if (ratio > median * usualLength.most) yield [key, 'length', `is too long for its English text (${measure}): add and repeat nothing`]
  }
}
