import type { ContextMenuParams, MenuItem } from './platform'

/** What a right click offers: to edit a field, or to copy what is selected. Nothing elsewhere. */
export function editMenu({ isEditable, selectionText, editFlags }: ContextMenuParams): MenuItem[] {
  const copy: MenuItem = { role: 'copy', enabled: editFlags.canCopy }
  if (!isEditable) return selectionText.trim() ? [copy] : []
  return [
    { role: 'cut', enabled: editFlags.canCut },
    copy,
    { role: 'paste', enabled: editFlags.canPaste },
    { type: 'separator' },
    { role: 'selectAll', enabled: editFlags.canSelectAll },
  ]
}
