import { ref } from 'vue'
import { useI18n } from 'vue-i18n'
import { apiUrl, namesSomething } from '@/helpers/portal/apiUrl'
import { popup } from '@/helpers/portal/popup'
import { useAnswer } from '@/helpers/portal/useAnswer'
import { type DomainSearchResult, readSearchResult } from './searchResult'
import { tellFailure } from './tellFailure'

/** Asks whether a name can be had. The last answer stays until the next one is there. */
export function useDomainSearch() {
  const { t } = useI18n()
  const asked = ref('')
  /** The name as it was asked for: the answer may spell it otherwise. */
  const answered = ref('')
  const isRefused = ref(false)

  const { answer, loading, problem, reload } = useAnswer(
    () => (asked.value ? { method: 'post', url: apiUrl(['domains', 'search', asked.value]) } : null),
    readSearchResult,
    {
      keep: true,
      wait: t('domains.order.searchingDomain'),
      failed: tellFailure,
      loaded(result) {
        answered.value = asked.value
        if (!result.continue) void popup.failure(result, '')
      },
    },
  )

  function searchDomain(name: string): void {
    isRefused.value = !namesSomething(name)
    if (isRefused.value) return
    if (name === asked.value) void reload()
    else asked.value = name
  }

  /** The last answer, if it is about this name: another name's price must not pass for its own. */
  const resultFor = (name: string): DomainSearchResult | null => ([answered.value, answer.value?.domain].includes(name) ? answer.value : null)

  return { answer, loading, problem, isRefused, searchDomain, resultFor }
}
