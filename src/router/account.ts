import type { RouteRecordRaw } from 'vue-router'

export const accountRoutes: RouteRecordRaw = {
  path: '/account',
  meta: { i18n: ['account'] },
  children: [
    { path: 'info', component: () => import('@/views/account/ContactInfo.vue') },
    { path: 'pass', component: () => import('@/views/account/ChangePass.vue'), meta: { i18n: ['validation'] } },
    { path: 'username', component: () => import('@/views/account/ChangeUsername.vue') },
    { path: 'settings', component: () => import('@/views/account/AccountSettings.vue') },
  ],
}

const AddEdit = () => import('@/views/users/AddEdit.vue')

export const userRoutes: RouteRecordRaw = {
  path: '/users',
  meta: { i18n: ['users'] },
  children: [
    { path: '', component: () => import('@/views/users/List.vue') },
    { path: 'add', component: AddEdit },
    { path: 'edit/:id', component: AddEdit },
  ],
}
