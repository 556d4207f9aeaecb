import type { VpsEntry } from '../channels'
import type { ShellTray, ShellWindow } from './platform'

/** What the shell knows while it runs. */
export const createState = () => ({
  mainWindow: null as ShellWindow | null,
  tray: null as ShellTray | null,
  /** The customer's active servers. */
  vpsList: [] as VpsEntry[],
  isQuitting: false,
  isLoggedIn: false,
  isLoadingVps: false,
  /** Whether the program's page has started, and hears what the shell tells it. */
  isPageListening: false,
  /** What was last chosen in the tray before that. */
  awaitedRoute: '',
  /** A page outside the program couldn't be opened, which the program hasn't told yet. */
  hasUnopenedPage: false,
})

export type ShellState = ReturnType<typeof createState>
