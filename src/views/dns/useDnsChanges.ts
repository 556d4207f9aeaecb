import { apiUrl, type Segment } from '@/helpers/portal/apiUrl'
import { api } from '@/helpers/portal/fetchWrapper'
import { readWords } from '@/helpers/portal/fieldsOf'
import { popup } from '@/helpers/portal/popup'
import { useServerAction } from '@/helpers/portal/useServerAction'

/** Changes zones or records, one change at a time. */
export function useDnsChanges(reload: (isDone: boolean) => unknown) {
  const { busy, run } = useServerAction()

  const change = (request: () => Promise<unknown>) => run(() => request().then(readWords), {
    log: 'api',
    reload,
    done: ({ message }) => popup.success(message || 'Success'),
  })

  return {
    busy,
    save: (path: Segment[], body: object) => change(() => api.post(apiUrl(path), body)),
    async remove(path: Segment[], title: string, question: string): Promise<void> {
      if (await popup.ask({ icon: 'error', title, body: question, confirm: 'Yes, Delete it.' })) await change(() => api.delete(apiUrl(path)))
    },
  }
}
