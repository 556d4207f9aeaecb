import type { Size } from './platform'

const MAX_WIDTH = 1380
const MAX_HEIGHT = 1000

/** The window at start: as large as is useful, and filling a screen that is smaller than that. */
export function windowSize(workArea: Size): Size & { maximized: boolean } {
  return {
    width: Math.min(workArea.width, MAX_WIDTH),
    height: Math.min(workArea.height, MAX_HEIGHT),
    maximized: workArea.width < MAX_WIDTH || workArea.height < MAX_HEIGHT,
  }
}
