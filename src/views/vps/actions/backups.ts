import { listOf, reader, type Shaped } from '@/helpers/portal/fieldsOf'
import { useAnswer } from '@/helpers/portal/useAnswer'

/** A backup of a server, in the portal's own words. Its name identifies it. */
const backupEntry = { service: '', type: '', name: '', size: '', date: '' }

export type BackupEntry = Shaped<typeof backupEntry>

export const useBackups = (url: string) => useAnswer(url, reader(listOf(backupEntry)), { log: 'api' })
