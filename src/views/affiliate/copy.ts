import { copyText } from '@/helpers/copyText'
import { popup } from '@/helpers/portal/popup'

export const tellNotCopied = () => popup.error('The text couldn\'t be copied. Please select it and copy it yourself.')

/** How the banner screens copy: the browser's own box confirms it. */
export async function copyAndConfirm(text: string, confirmation: string): Promise<void> {
  if (await copyText(text)) alert(confirmation)
  else await tellNotCopied()
}
