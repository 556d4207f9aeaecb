import { apiUrl } from '@/helpers/portal/apiUrl'
import { apiError } from '@/helpers/portal/failure'
import { api } from '@/helpers/portal/fetchWrapper'
import { popup } from '@/helpers/portal/popup'
import { escapeHtml } from '@/helpers/portal/safeHtml'
import { useServerAction } from '@/helpers/portal/useServerAction'

/** Deletes an unpaid invoice, once the customer has confirmed it. */
export function useInvoiceDeletion(reload: () => unknown) {
  const { busy: deleting, run } = useServerAction()

  const delete_invoice = (id: number | string) => run(() => api.delete(apiUrl(['billing', 'invoices', id])), {
    ask: {
      icon: 'warning',
      title: 'Invoice Delete ?',
      body: `<p>Are you sure want to delete your invoice ${escapeHtml(String(id))}?</p>`,
      confirm: 'Yes, Delete it.',
    },
    done(words) {
      const { message, text } = apiError(words)
      return popup.info(words === null ? 'The invoice was deleted.' : `Got ${message ?? text ?? JSON.stringify(words)}`)
    },
    reload,
  })

  return { deleting, delete_invoice }
}
