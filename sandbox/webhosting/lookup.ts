import { fieldsOf } from '@/helpers/portal/fieldsOf'
import type { Portal } from '../portal'

const searchResult = { domain_result: { status: '', raw: { new: 0 } } }

/** Asks the domain search, so that the two never disagree about a name. */
export function domainLookup({ api }: Portal): void {
  api.get('/domains/lookup/:name', async (context) => {
    const search = await api.request(`/domains/search/${encodeURIComponent(context.req.param('name'))}`, { method: 'POST', headers: context.req.raw.headers })
    if (!search.ok) return context.json({ message: 'This name can\'t be looked up.' }, 400)
    const { status, raw } = fieldsOf(searchResult, await search.json()).domain_result
    return context.json(status === 'available' ? { available: true, service: { services_cost: raw.new.toFixed(2) } } : { available: false })
  })
}
