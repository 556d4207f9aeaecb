import { defineStore } from 'pinia'

interface AlertMessage {
  message: string
  type: 'alert-success' | 'alert-info' | 'alert-danger'
}

export const useAlertStore = defineStore('alert', {
  state: () => ({ alert: null as AlertMessage | null }),
  actions: {
    success(message: string) {
      this.alert = { message, type: 'alert-success' }
    },
    info(message: string) {
      this.alert = { message, type: 'alert-info' }
    },
    error(message: string) {
      this.alert = { message, type: 'alert-danger' }
    },
    clear() {
      this.alert = null
    },
  },
})
