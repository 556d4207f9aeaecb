import type { RouteLocationRaw, Router, RouteRecordNormalized } from 'vue-router'

type Loader = () => Promise<unknown>

const frequentlyUsed = ['/domains', '/servers', '/vps', '/websites', '/tickets', '/invoices', '/account/info']

const warmedComponentLoaders = new Set<Loader>()

/** Before its first use a record holds a loader, afterwards the screen itself. */
const isLazyComponent = (component: unknown): component is Loader => typeof component === 'function'

function warmRouteRecord(record: RouteRecordNormalized): void {
  for (const load of Object.values(record.components ?? {})) {
    if (!isLazyComponent(load) || warmedComponentLoaders.has(load)) continue
    warmedComponentLoaders.add(load)
    load().catch(() => warmedComponentLoaders.delete(load))
  }
}

/** Fetches the code of a location's screens before they are opened. */
export function warmRouteByLocation(router: Router, location: RouteLocationRaw): void {
  router.resolve(location).matched.forEach(warmRouteRecord)
}

export function warmFrequentlyUsedRoutes(router: Router): void {
  for (const path of frequentlyUsed) warmRouteByLocation(router, path)
}
