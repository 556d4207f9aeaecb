import type { Portal } from '../portal'
import { hoursAgo, perService } from './traffic'

interface Rule {
  type: string
  data: string
}

const types = ['domain', 'email', 'startswith', 'destination']
const unknownRule = { message: 'There is no such rule.' }

function refusalOf({ type, data }: Rule) {
  if (!types.includes(type)) return { message: 'Choose the type of the rule.' }
  return data.trim() === '' ? { message: 'Say what the rule matches.' } : null
}

export function denyRules({ api }: Portal): void {
  let lastId = 0
  const stored = (rule: Rule, hours = 0) => ({ id: ++lastId, created: hoursAgo(hours), ...rule })
  const rulesOf = perService(() => [stored({ type: 'domain', data: 'old-shop.example' }, 700), stored({ type: 'startswith', data: 'msgid-' }, 90)])

  api.get('/mail/:id/rules', (context) => context.json(rulesOf(context.req.param('id'))))
  api.post('/mail/:id/rules', async (context) => {
    const rule = await context.req.json<Rule>()
    const refusal = refusalOf(rule)
    if (refusal) return context.json(refusal, 400)
    rulesOf(context.req.param('id')).push(stored(rule))
    return context.json({ message: 'The rule is added.' })
  })
  api.put('/mail/:id/rules/:rule', async (context) => {
    const change = await context.req.json<Rule>()
    const rule = rulesOf(context.req.param('id')).find(({ id }) => String(id) === context.req.param('rule'))
    if (!rule) return context.json(unknownRule, 404)
    const refusal = refusalOf(change)
    if (refusal) return context.json(refusal, 400)
    Object.assign(rule, change)
    return context.json({ message: 'The rule is changed.' })
  })
  api.delete('/mail/:id/rules/:rule', (context) => {
    const rules = rulesOf(context.req.param('id'))
    const place = rules.findIndex(({ id }) => String(id) === context.req.param('rule'))
    if (place < 0) return context.json(unknownRule, 404)
    rules.splice(place, 1)
    return context.json({ message: 'The rule is deleted.' })
  })
}
