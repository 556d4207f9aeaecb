import { useAlertStore } from '@/stores/alert.store'
import { loadFailureText } from './failure'
import { useIsOpen } from './useIsOpen'

/** Tells in the banner that a screen's data didn't arrive, unless the customer has left that screen meanwhile. */
export function useLoadFailure(): (failure: unknown) => void {
  const isOpen = useIsOpen()
  return (failure) => {
    if (isOpen()) useAlertStore().error(loadFailureText(failure))
  }
}
