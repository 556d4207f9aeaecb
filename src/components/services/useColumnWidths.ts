import { onBeforeUnmount, onMounted, ref, type ShallowRef } from 'vue'

/** The widths that a grid of headings has found for its columns, as tracks for rows that are laid out apart from it. */
export function useColumnWidths(headings: Readonly<ShallowRef<HTMLElement | null>>) {
  const widths = ref('')
  const observer = new ResizeObserver(() => {
    if (headings.value) widths.value = getComputedStyle(headings.value).gridTemplateColumns
  })
  onMounted(() => {
    for (const heading of headings.value?.children ?? []) observer.observe(heading)
  })
  onBeforeUnmount(() => observer.disconnect())
  return widths
}
