import type { RouteRecordRaw } from 'vue-router'

/** The first path segments that open without a session. */
const publicPages = ['/login', '/login_old', '/register', '/signup', '/sudo', '/logout']

/** However it is spelled: the router takes capitals too. */
export const isPublic = (path: string): boolean => publicPages.includes(`/${path.toLowerCase().split('/')[1]}`)

// One loader for both addresses: the page stays, with all that was typed, on the way between them.
const login = () => import('@/views/Login.vue')
const page = { i18n: ['login'] }
const form = { i18n: ['login', 'validation'] }

export const publicRoutes: RouteRecordRaw[] = [
  { path: '/login', component: login, meta: page },
  { path: '/signup', component: login, meta: page },
  { path: '/login_old', component: () => import('@/views/LoginOld.vue'), meta: form },
  { path: '/register', component: () => import('@/views/Register.vue'), meta: form },
  { path: '/sudo/:sessionid', component: () => import('@/views/Sudo.vue'), meta: { ...page, acts: true } },
  { path: '/logout', component: login, meta: { ...page, acts: true } },
]
