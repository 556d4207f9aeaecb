import { defineStore } from 'pinia'

interface AlertMessage {
  message: string
  type: 'alert-success' | 'alert-info' | 'alert-danger'
  /** What a button beside the message tries again. */
  retry?: () => unknown
}

export const useAlertStore = defineStore('alert', {
  state: () => ({ alert: null as AlertMessage | null }),
  getters: {
    /** Each message stands in an element of its own: a screen reader speaks the same words again only when they come anew. */
    key: ({ alert }) => Symbol(alert?.message),
  },
  actions: {
    success(message: string) {
      this.alert = { message, type: 'alert-success' }
    },
    info(message: string) {
      this.alert = { message, type: 'alert-info' }
    },
    error(message: string, retry?: () => unknown) {
      this.alert = { message, type: 'alert-danger', retry }
    },
    clear() {
      this.alert = null
    },
  },
})
