/** What the settings screen hands each of its cards. */
export interface CardProps {
  /** The account's record isn't fresh: nothing may be sent. */
  disabled: boolean
  /** Loads the account again, and tells when that fails. */
  reload: () => Promise<boolean>
}
