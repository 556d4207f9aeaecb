import { failureText, unreadable } from '@/helpers/portal/failure'
import { anything, fieldsOf, PlainWords } from '@/helpers/portal/fieldsOf'
import { isYes } from '@/helpers/isYes'
import { popup } from '@/helpers/portal/popup'
import { escapeHtml } from '@/helpers/portal/safeHtml'

/** A "no" that came with the status of a success. Its message is markup. */
class Refusal extends Error {}

function refusal(answer: unknown, otherwise: string): Error {
  if (answer === null || answer instanceof PlainWords) return unreadable()
  return new Refusal((typeof answer === 'string' ? escapeHtml(answer) : failureText(answer)) || otherwise)
}

/** The portal's words on a reply or on settings that it has taken. Throws for any other answer. */
export function readChange(answer: unknown): string {
  const { status, message } = fieldsOf({ status: '', message: '' }, answer)
  if (status !== 'success') throw refusal(message || answer, 'The portal didn\'t accept this, and gave no reason.')
  return message
}

/** The ticket that the portal has created. Throws for any other answer. */
export function readCreated(answer: unknown): { ticket: string; text: string } {
  const { success, ticket, text } = fieldsOf({ success: anything, ticket: '', text: '' }, answer)
  if (!isYes(success)) throw refusal(answer, 'The ticket wasn\'t created.')
  return { ticket, text }
}

export const tellDone = (title: string, text: string) => popup.success(escapeHtml(text), { title })

/** A refusal is a warning in the portal's words; a rejected request is an error in these, with its reason below. */
export const tellFailure = (words: string) => (failure: unknown) =>
  failure instanceof Refusal
    ? popup.warning(failure.message, { title: 'Warning' })
    : popup.error([words, failureText(failure)].filter(Boolean).join('<br>'), { title: 'Error' })
