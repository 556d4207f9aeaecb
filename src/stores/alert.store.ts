import { defineStore } from 'pinia'

interface AlertMessage {
  message: string
  type: 'alert-success' | 'alert-danger'
}

export const useAlertStore = defineStore('alert', {
  state: () => ({ alert: null as AlertMessage | null }),
  actions: {
    success(message: string) {
      this.alert = { message, type: 'alert-success' }
    },
    error(message: string) {
      this.alert = { message, type: 'alert-danger' }
    },
    clear() {
      this.alert = null
    },
  },
})
