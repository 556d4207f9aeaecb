import { contextBridge, ipcRenderer } from 'electron'
import { type Bridge, isProgramPage, type PageMessages, programArgument, type ShellMessages } from '../channels'

function send<Channel extends keyof PageMessages>(channel: Channel, payload?: PageMessages[Channel]): void {
  ipcRenderer.send(channel, payload)
}

function on<Channel extends keyof ShellMessages>(channel: Channel, callback: (payload: ShellMessages[Channel]) => void) {
  const listener = (_event: unknown, payload: ShellMessages[Channel]) => callback(payload)
  ipcRenderer.on(channel, listener)
  return () => {
    ipcRenderer.removeListener(channel, listener)
  }
}

const api: Bridge = {
  updateVpsList: (list) => send('vps-list-update', list),
  updateAuthStatus: (loggedIn) => send('auth-status-change', loggedIn),
  updateVpsLoadingState: (loading) => send('vps-loading-state', loading),
  onNavigate: (callback) => on('navigate', callback),
  onRefreshVpsList: (callback) => on('refresh-vps-list', () => callback()),
  onPageEnded: (callback) => on('page-ended', callback),
  checkForUpdates: () => send('check-for-updates'),
  installUpdate: () => send('install-update'),
  onUpdateStatus: (callback) => on('update-status', callback),
}

// Payment pages open in the same window: they get no bridge.
const program = process.argv.find((argument) => argument.startsWith(programArgument))?.slice(programArgument.length)
if (program && isProgramPage(location.href, program)) {
  try {
    contextBridge.exposeInMainWorld('api', api)
  } catch (error) {
    console.error(error)
  }
}
