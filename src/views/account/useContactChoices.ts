import { computed } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiUrl } from '@/helpers/portal/apiUrl'
import { listOf, mapOf, reader } from '@/helpers/portal/fieldsOf'
import { useAnswer } from '@/helpers/portal/useAnswer'
import { useCountries } from '@/helpers/useCountries'

export type Choice = [value: string, text: string]

const readTexts = reader(listOf(''))
const readLocales = reader(mapOf({ name: '', local_name: '' }))
const asChoices = (texts: string[] | null) => (texts ?? []).map((text): Choice => [text, text])

/** What the drop-downs of the contact form offer, by field. */
export function useContactChoices() {
  const { t } = useI18n()
  const countries = useCountries('error loading countries:')
  const { answer: timezones } = useAnswer(apiUrl(['account', 'timezones']), readTexts, { log: { failed: 'error loading timezones:' } })
  const { answer: currencies } = useAnswer(apiUrl(['account', 'currencies']), readTexts, { log: { failed: 'error loading currencies:' } })
  const { answer: locales } = useAnswer(apiUrl(['account', 'locales']), readLocales, { log: { failed: 'error loading locales:' } })

  return computed((): Record<'country' | 'locale' | 'currency' | 'timezone', Choice[]> => ({
    country: Object.entries(countries.value),
    locale: [
      ['auto', t('account.contactInfo.auto')],
      ...Object.entries(locales.value ?? {}).map(([code, { name, local_name }]): Choice => [code, `${code} - ${name} (${local_name})`]),
    ],
    currency: asChoices(currencies.value),
    timezone: asChoices(timezones.value),
  }))
}
