import { popup } from '@/helpers/portal/popup'
import { i18n } from '@/i18n'

/** The portal's reasons stand below it, a line for each. */
export const lead = (reasons: string) => `${i18n.global.t('domains.order.gotError')} <br>${reasons}`

export const tellFailure = (failure: unknown) => popup.failure(failure, lead)
