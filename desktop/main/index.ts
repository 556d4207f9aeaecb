import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import electron from 'electron'
import updater from 'electron-updater'
import { startShell } from './shell'

/** While the program is developed, its page comes from Vite. */
const developmentServer = electron.app.isPackaged ? undefined : process.env.VITE_DEV_SERVER_URL

// The folders of shell, bridge and page stand side by side.
const beside = (...path: string[]) => join(__dirname, '..', ...path)

startShell(electron, updater, {
  page: developmentServer ?? pathToFileURL(beside('page', 'index.html')).href,
  bridge: beside('bridge', 'index.cjs'),
  icon: join(__dirname, 'icon.png'),
  trayIcon: join(__dirname, 'tray.png'),
  portal: new URL(import.meta.env.VITE_PORTAL_URL || developmentServer || 'https://my.vantorellix.example').origin,
})
