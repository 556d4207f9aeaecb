/** The provider's support terms, a paragraph each. */
export const supportTerms = [
  `Before you open a ticket, make sure that you hold a recent backup of your data. Vantorellix makes backups only of services
  whose description includes them; all other services receive none. By opening a ticket you confirm that you have local
  backups, or that you waive the need for them. Changes that you ask for in a ticket may be irreversible.`,

  `Vantorellix gives support at three levels: Enterprise Support, Standard Support and Complimentary Support. The level that
  applies to a ticket depends on the kind of service that it concerns.`,

  'Support is given only to the direct owner of the account. If you are the customer of a reseller, please turn to your reseller.',

  'A request must carry full details, such as the exact error messages and the steps that reproduce the error.',

  'Requests are served in this order of priority: Enterprise Support, Standard Support, Complimentary Support.',

  `Support has its limits. Vantorellix keeps the software running that it provides as part of your service. It does not support
  other software, for example your own code and third-party scripts, plug-ins or themes.`,
]
