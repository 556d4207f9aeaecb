import type { Context } from 'hono'
import type { Portal } from './portal'

type Fields = Partial<Record<string, string>>

/** Digits only, so that it shadows no other resource. */
const oneUser = '/:id{[0-9]+}'

export function users({ api, sample }: Portal): void {
  const subUsers = new Map([
    { id: 101, firstName: 'Maria', lastName: 'Keller', username: 'mkeller' },
    { id: 102, firstName: 'Tom', lastName: 'Okafor', username: 'tokafor' },
    { id: 103, firstName: 'Priya', lastName: 'Nair', username: 'accounting' },
  ].map((user) => [user.id, user]))
  let lastId = Math.max(...subUsers.keys())

  const idOf = (context: Context) => Number(context.req.param('id'))
  const isTaken = (username: string, id: number) =>
    username === sample.account.account_lid || [...subUsers.values()].some((user) => user.username === username && user.id !== id)

  async function save(context: Context, id: number) {
    const { firstName = '', lastName = '', username = '', password } = await context.req.json<Fields>()
    if (isTaken(username, id)) return context.json({ message: 'This username is taken.' }, 422)
    const keepsPassword = password === undefined && subUsers.has(id)
    if (!keepsPassword && (password ?? '').length < 6) return context.json({ message: 'The password must have at least 6 characters.' }, 422)
    subUsers.set(id, { id, firstName, lastName, username })
    return context.json({ message: 'The user was saved.' })
  }

  api.get('/', (context) => context.json([...subUsers.values()]))
  // Without a session a visitor registers.
  api.post('/register', (context, next) => {
    const session = context.req.header('sessionid')
    if (!session) return next()
    return sample.sessions.has(session) ? save(context, ++lastId) : context.json({ message: 'Your session has expired. Please log in again.' }, 401)
  })

  api.use(oneUser, async (context, next) => (subUsers.has(idOf(context)) ? next() : context.json({ message: 'There is no such user.' }, 404)))
  api.get(oneUser, (context) => context.json(subUsers.get(idOf(context))))
  api.put(oneUser, (context) => save(context, idOf(context)))
  api.delete(oneUser, (context) => {
    subUsers.delete(idOf(context))
    return context.json({ message: 'The user was deleted.' })
  })
}
