import type { PageEnd, VpsEntry } from '../channels'
import type { ShellTray, ShellWindow } from './platform'

/** What the shell knows while it runs. */
export const createState = () => ({
  mainWindow: null as ShellWindow | null,
  tray: null as ShellTray | null,
  /** The customer's active servers; null until they could be loaded. */
  vpsList: null as VpsEntry[] | null,
  isQuitting: false,
  isLoggedIn: false,
  isLoadingVps: false,
  /** Whether the program's page has started, and hears what the shell tells it. */
  isPageListening: false,
  /** What was last chosen in the tray before that. */
  awaitedRoute: '',
  /** A page outside the program is loading in its window, and may be charging a card. */
  isOutsideLoading: false,
  /** The last such page, also while the window still shows the program. */
  outsidePage: '',
  /** How it ended, which the program hasn't told yet. */
  endOfPage: null as PageEnd | null,
})

export type ShellState = ReturnType<typeof createState>
