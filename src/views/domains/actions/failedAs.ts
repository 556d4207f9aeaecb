import { apiError, failureText } from '@/helpers/portal/failure'
import { popup } from '@/helpers/portal/popup'

/** Tells a failure in the portal's own words. Where those aren't meant to stand alone, `fallback` says first what has failed. */
export const failedAs = (fallback: string, title?: string) => (failure: unknown) => {
  const { text, error } = apiError(failure)
  return popup.error(text ?? error ?? [fallback, failureText(failure)].filter(Boolean).join('<br>'), { title })
}
