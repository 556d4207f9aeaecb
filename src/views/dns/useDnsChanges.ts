import { apiUrl, type Segment } from '@/helpers/apiUrl'
import { failureText } from '@/helpers/failure'
import { api } from '@/helpers/fetchWrapper'
import { readWords } from '@/helpers/fieldsOf'
import { popup } from '@/helpers/popup'
import { useServerAction } from '@/helpers/useServerAction'

const readMessage = (answer: unknown) => readWords(answer).message || failureText(answer) || 'Success'

/** Changes zones or records, one change at a time. After each, `reload` shows what the portal holds. */
export function useDnsChanges(reload: () => unknown) {
  const { busy, run } = useServerAction()

  const change = (request: () => Promise<unknown>) => run(() => request().then(readMessage), {
    log: 'api',
    reload,
    done: (message) => Promise.all([popup.success(message), reload()]),
  })

  return {
    busy,
    save: (path: Segment[], body: object) => change(() => api.post(apiUrl(path), body)),
    async remove(path: Segment[], title: string, question: string): Promise<void> {
      if (await popup.ask({ icon: 'error', title, body: question, confirm: 'Yes, Delete it.' })) await change(() => api.delete(apiUrl(path)))
    },
  }
}
