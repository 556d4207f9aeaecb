import { inject, type InjectionKey, readonly, type Ref, ref } from 'vue'

/** The record of the page that a sub-screen stands on. */
interface PageRecord {
  /** It is there, with all that was changed before the sub-screen opened. */
  loaded: Readonly<Ref<boolean>>
  reload?: () => unknown
}

export const pageRecord: InjectionKey<PageRecord> = Symbol('page record')

export const usePageRecord = (): PageRecord => inject(pageRecord, { loaded: readonly(ref(true)) })
