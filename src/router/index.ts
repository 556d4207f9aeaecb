import { ref } from 'vue'
import { createRouter, createWebHashHistory, type RouteLocationNormalized, type RouteLocationRaw } from 'vue-router'
import { loadCommonMessages, loadNamespaces } from '@/i18n'
import { useAlertStore } from '@/stores/alert.store'
import { useAuthStore } from '@/stores/auth.store'
import { publicPages } from './public'
import { routes } from './routes'
import * as warmUp from './warmUp'

/** The route stands behind the "#", so the page runs alike from a web server and from the packaged files. */
export const router = createRouter({ history: createWebHashHistory(), routes })

const namespacesOf = (route: RouteLocationNormalized) => route.matched.flatMap((record) => record.meta.i18n ?? [])

router.beforeEach(async (to) => {
  useAlertStore().clear()
  const auth = useAuthStore()
  const isPublic = publicPages.includes(`/${to.path.split('/')[1]}`)
  if (!isPublic && !auth.signedIn) {
    auth.returnUrl = to.fullPath
    return '/login'
  }
  await loadNamespaces(namespacesOf(to))
  warmRouteByLocation(to)
  return true
})

// The screen's code couldn't be fetched. The one before stays, and without a word the click would seem to do nothing.
router.onError((failure) => {
  console.error(failure)
  useAlertStore().error('This screen can\'t be loaded. Please check your connection and reload the page.')
})

/** Counts the requests for a screen that was open already: it's then made anew. */
export const reopened = ref(0)

/** Opens an address like `push`, and anew when the customer is there already: a server may be restarted twice. */
export async function openAgain(address: string): Promise<void> {
  const isOpen = router.resolve(address).fullPath === router.currentRoute.value.fullPath
  await router.push({ path: address, force: true })
  if (isOpen) reopened.value++
}

/** After a change of language: the texts of the layout and of the screen that is open. */
export async function loadCurrentMessages(): Promise<void> {
  await Promise.all([loadCommonMessages(), loadNamespaces(namespacesOf(router.currentRoute.value))])
}

export const warmRouteByLocation = (location: RouteLocationRaw) => warmUp.warmRouteByLocation(router, location)
export const warmFrequentlyUsedRoutes = () => warmUp.warmFrequentlyUsedRoutes(router)
