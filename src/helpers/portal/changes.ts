let changes = 0

/** How many actions the portal has answered: what was asked for before the last one may lack what it has changed. */
export const changeCount = (): number => changes

export function portalHasChanged(): void {
  changes++
}
