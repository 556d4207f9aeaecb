import { generatePassword } from '@/helpers/generatePassword'

/** What the customer types for a new server. */
export const newServerDetails = () => ({ hostname: '', password: generatePassword(), comments: '' })

export type ServerDetails = ReturnType<typeof newServerDetails>
