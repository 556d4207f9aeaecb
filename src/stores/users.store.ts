import { defineStore } from 'pinia'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { api } from '@/helpers/portal/fetchWrapper'
import { fieldsOf, listOf, numberOrText, plainWords, reader, type Shaped } from '@/helpers/portal/fieldsOf'
import { useAuthStore } from './auth.store'
import { loadState, loader } from '@/helpers/portal/loader'

type Id = number | string

const userRecord = { id: numberOrText(), firstName: '', lastName: '', username: '' }
export type UserRow = Shaped<typeof userRecord> & { isDeleting: boolean }

const readUsers = reader(listOf(userRecord))
const readUser = reader(userRecord)
/** One for list and record: they share `loading` and `error`, which belong to the screen that asked last. */
const load = loader()

/** The portal writes the same id as a number here and as text there. */
const isOwn = (id: Id) => String(id) === String(useAuthStore().user.account_id)

/** The account's sub-users. They stand directly below the API's own address. */
export const useUsersStore = defineStore('users', {
  state: () => ({ ...loadState(), users: [] as UserRow[], user: fieldsOf(userRecord) }),
  actions: {
    /** Resolves, as `update` does, with what the portal may have said in place of an answer. */
    async register(user: Record<string, unknown>): Promise<string> {
      return plainWords(await api.post(apiUrl(['register']), user))
    },

    getAll(): Promise<boolean> {
      return load(this, apiUrl(), (answer) => {
        const deleting = new Set(this.users.filter(({ isDeleting }) => isDeleting).map(({ id }) => id))
        this.users = readUsers(answer).map((user) => ({ ...user, isDeleting: deleting.has(user.id) }))
      })
    },

    getById(id: Id): Promise<boolean> {
      return load(this, apiUrl([id]), (answer) => { this.user = readUser(answer) })
    },

    async update(id: Id, fields: Record<string, unknown>): Promise<string> {
      const words = plainWords(await api.put(apiUrl([id]), fields))
      if (words || !isOwn(id)) return words
      const shown = { ...fields }
      delete shown.password
      useAuthStore().update(shown)
      return words
    },

    async delete(id: Id): Promise<void> {
      // A load may replace the rows meanwhile.
      const mark = (isDeleting: boolean) => {
        this.users = this.users.map((user) => (user.id === id ? { ...user, isDeleting } : user))
      }
      mark(true)
      await api.delete(apiUrl([id])).finally(() => mark(false))
      this.users = this.users.filter((user) => user.id !== id)
      if (isOwn(id)) await useAuthStore().logout()
    },
  },
})
