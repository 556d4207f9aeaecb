import { isIP } from 'node:net'
import type { VpsEntry } from '../channels'
import type { MenuItem } from './platform'
import type { ShellState } from './state'

export interface TrayActions {
  showApp: () => void
  open: (route: string) => void
  openSsh: (ip: string) => void
  refresh: () => void
  checkForUpdates: () => void
  quit: () => void
}

const separator: MenuItem = { type: 'separator' }

export function trayMenu({ isLoggedIn, isLoadingVps, vpsList }: ShellState, actions: TrayActions): MenuItem[] {
  const servers = isLoadingVps || !vpsList ? [] : vpsList.map((vps) => serverItem(vps, actions))
  const notice = { label: isLoadingVps ? 'Loading...' : vpsList ? 'No active VPS' : 'Couldn\'t be loaded', enabled: false }
  return [
    { label: 'Show App', click: actions.showApp },
    separator,
    ...(isLoggedIn
      ? [
          { label: 'VPS Servers', submenu: [...(servers.length > 0 ? servers : [notice]), separator, { label: 'Refresh', click: actions.refresh }] },
          separator,
        ]
      : []),
    { label: 'Check for Updates', click: actions.checkForUpdates },
    separator,
    { label: 'Quit', click: actions.quit },
  ]
}

function serverItem({ vps_id, vps_hostname, vps_ip }: VpsEntry, { open, openSsh }: TrayActions): MenuItem {
  const name = vps_hostname || `VPS #${vps_id}`
  const ip = vps_ip ?? ''
  return {
    label: ip ? `${name} (${ip})` : name,
    submenu: [
      { label: 'View Info', click: () => open(`/vps/${vps_id}`) },
      { label: 'Open VNC', click: () => open(`/vps/${vps_id}/view_desktop`) },
      // The address goes to a program of the system, which must not get anything but an address.
      { label: 'Open SSH Connection', enabled: isIP(ip) !== 0, click: () => openSsh(ip) },
      { label: 'Reboot Server', click: () => open(`/vps/${vps_id}/restart`) },
      { label: 'Create Support Ticket', click: () => open('/tickets/new') },
    ],
  }
}
