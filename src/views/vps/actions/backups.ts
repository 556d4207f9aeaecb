/** A backup of a server, in the portal's own words. Its name identifies it. */
export interface BackupEntry {
  service: string
  type: string
  name: string
  size: string
  date?: string
}
