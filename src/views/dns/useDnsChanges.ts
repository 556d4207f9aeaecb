import { apiUrl, type Segment } from '@/helpers/portal/apiUrl'
import { api } from '@/helpers/portal/fetchWrapper'
import { readWords, wordsOf } from '@/helpers/portal/fieldsOf'
import { popup } from '@/helpers/portal/popup'
import { escapeHtml } from '@/helpers/portal/safeHtml'
import { useServerAction } from '@/helpers/portal/useServerAction'

/** Changes zones or records, one change at a time. `reload` is told what the portal has saved, if it has. */
export function useDnsChanges(reload: (saved?: object) => unknown) {
  const { busy, run } = useServerAction()

  const change = (request: () => Promise<unknown>, body?: object) => run(request, {
    log: 'api',
    reason: 'message',
    reload: (isDone) => reload(isDone ? body : undefined),
    done: (answer) => popup.success(wordsOf(answer).message || 'Success'),
  })

  return {
    busy,
    save: (path: Segment[], body: object) => change(() => api.post(apiUrl(path), body).then(readWords), body),
    /** `name` tells what goes: the question covers the row that was hit. */
    async remove(path: Segment[], title: string, question: string, name: string): Promise<void> {
      const body = `<p>${question}</p><b>${escapeHtml(name)}</b>`
      if (await popup.ask({ icon: 'error', title, body, confirm: 'Yes, Delete it.' })) await change(() => api.delete(apiUrl(path)))
    },
  }
}
