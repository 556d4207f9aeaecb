import type { RouteComponent, RouteRecordRaw } from 'vue-router'

export type Screen = () => Promise<RouteComponent | { default: RouteComponent }>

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
  return {
    path,
    meta: { i18n: namespaces },
    children: [
      { path: '', component: list },
      ...(order ? [{ path: 'order', component: order }] : []),
      { path: ':id(\\d+)', component: view },
      ...(links.length > 0 ? [{ path: `:id(\\d+)/:link(${links.join('|')})`, component: view }] : []),
      ...more,
    ],
  }
}
