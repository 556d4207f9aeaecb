import { moduleLink } from '@/helpers/moduleLink'
import { usePage } from '@/helpers/usePage'

/** The crumbs of a service's page while a link is open whose screen serves all types of service. */
export function useSharedLinkPage({ id, module }: { id: number; module: string }, link: string, label: string): void {
  const path = `/${moduleLink(module)}`
  usePage(() => ({
    trail: [['/home', 'Home'], [path, module], [`${path}/${id}`, `View ${module} ${id}`], [`${path}/${id}/${link}`, label]],
  }))
}
