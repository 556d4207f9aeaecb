import type { RouteComponent, RouteMeta, RouteRecordRaw } from 'vue-router'

export type Screen = () => Promise<RouteComponent | { default: RouteComponent }>

/** Links that do something, or ask to, as soon as they are opened. */
const actions = [
  'block_smtp', 'disable_cd', 'disable_quota', 'eject_cd', 'enable_quota', 'login', 'resend_approver_email', 'restart', 'start', 'stop', 'welcome_email',
]

interface ServiceArea {
  path: string
  namespaces: string[]
  list: Screen
  order?: Screen
  view: Screen
  /** The words that may follow a service's id; each opens a sub-screen of the service page or runs an action. */
  links: string[]
  /** What else the area shows, relative to its path. */
  more?: RouteRecordRaw[]
}

/** The routes that every service area has: its list, its order and the page of one service with its sub-screens. */
export function serviceRoutes({ path, namespaces, list, order, view, links, more = [] }: ServiceArea): RouteRecordRaw {
  const opening = (words: string[], meta?: RouteMeta) =>
    words.length > 0 ? [{ path: `:id(\\d+)/:link(${words.join('|')})`, component: view, meta }] : []
  return {
    path,
    meta: { i18n: namespaces },
    children: [
      { path: '', component: list },
      ...(order ? [{ path: 'order', component: order }] : []),
      { path: ':id(\\d+)', component: view },
      ...opening(links.filter((link) => !actions.includes(link))),
      ...opening(links.filter((link) => actions.includes(link)), { acts: true }),
      ...more,
    ],
  }
}
