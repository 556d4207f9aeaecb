import { nextTick } from 'vue'

/** A control that was disabled while a request ran has lost the focus: the keyboard goes on where it was. */
export async function restoreFocus(control: EventTarget | null): Promise<void> {
  await nextTick()
  if (control instanceof HTMLElement && document.activeElement === document.body) control.focus({ preventScroll: true })
}
