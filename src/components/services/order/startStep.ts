/** The steps of an order are long: each begins at its top, for the eye and for the keyboard. The button that led here is gone. */
export function startStep(stage: HTMLElement | null): void {
  stage?.focus({ preventScroll: true })
  scrollTo({ top: 0, behavior: 'instant' })
}
