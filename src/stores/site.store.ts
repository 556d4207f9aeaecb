import { defineStore } from 'pinia'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { fetchWrapper } from '@/helpers/portal/fetchWrapper'
import { withoutDirectionMarks } from '@/i18n/direction'
import { settings } from '@/settings'
import { type ModuleSettings, moduleTable, type ModuleTable } from './modules'

/** Pairs of route path and label. */
export type Trail = [path: string, label: string][]

type InfoMap = Record<string, unknown>

interface SiteInfo {
  modules: ModuleTable
  services: InfoMap
  serviceTypes: InfoMap
  serviceCategories: InfoMap
}

export const useSiteStore = defineStore('site', {
  state: () => ({
    breadcrums: [] as Trail,
    page_heading: '',
    sidemenu: '' as unknown,
    title: '',
    modules: moduleTable(),
    services: {} as InfoMap,
    serviceTypes: {} as InfoMap,
    serviceCategories: {} as InfoMap,
  }),
  actions: {
    getBaseUrl(): string {
      return settings.apiUrl
    },
    getSettings(module: string): ModuleSettings | undefined {
      return this.modules[module]
    },
    checkInfoLoaded() {
      if (Object.keys(this.modules).length === 0) this.loadInfo()
    },
    loadInfo() {
      fetchWrapper.get<SiteInfo>(apiUrl(['info'])).then(
        (info) => {
          if (!info) return
          this.modules = info.modules
          this.services = info.services
          this.serviceTypes = info.serviceTypes
          this.serviceCategories = info.serviceCategories
          console.log('info success')
        },
        // The built-in table serves on, and the request has written its refusal already.
        () => undefined,
      )
    },
    setBreadcrums(trail: Trail) {
      this.breadcrums = trail
    },
    addBreadcrum(path: string, label: string) {
      this.breadcrums.push([path, label])
    },
    setPageHeading(heading: string) {
      this.page_heading = heading
    },
    setTitle(title: string) {
      this.title = title
      document.title = `${withoutDirectionMarks(title)} | My Vantorellix`
    },
    setSideMenu(value: unknown) {
      this.sidemenu = value
    },
  },
})
