import { onMounted, onUnmounted, ref, watchEffect } from 'vue'
import { isPackaged } from '@/helpers/isPackaged'

/** Up to this width the sidebar lies over the page. The styles of AppSidebar.vue have the same figure. */
const smallScreen = window.matchMedia('(max-width: 992px)')

const menuToggle = '[data-widget="pushmenu"]'

const isKeptClosed = () =>
  isPackaged ? localStorage.getItem('toggleState') === 'closed' : /(^|;\s*)toggleState=closed(;|$)/.test(document.cookie)

function keep(state: 'opened' | 'closed'): void {
  if (isPackaged) localStorage.setItem('toggleState', state)
  else document.cookie = `toggleState=${state}; path=/`
}

/** Whether the sidebar is shown in full. A wide window starts as a cookie tells it, a small one without the sidebar. */
export function useSidebar() {
  const isSmall = ref(false)
  const expanded = ref(false)

  function arrange() {
    isSmall.value = smallScreen.matches
    expanded.value = !isSmall.value && !isKeptClosed()
  }
  function setExpanded(value: boolean) {
    expanded.value = value
    keep(value ? 'opened' : 'closed')
  }
  function closeByClick({ target }: Event) {
    const isOutside = target instanceof Element && !target.closest(`.main-sidebar, ${menuToggle}`)
    if (isSmall.value && expanded.value && isOutside) setExpanded(false)
  }
  function closeByKey({ key }: KeyboardEvent) {
    if (key !== 'Escape' || !isSmall.value || !expanded.value) return
    setExpanded(false)
    document.querySelector<HTMLElement>(menuToggle)?.focus()
  }

  arrange()
  watchEffect(() => {
    document.body.classList.toggle('sidebar-open', isSmall.value && expanded.value)
    document.body.classList.toggle('sidebar-collapse', !isSmall.value && !expanded.value)
  })
  onMounted(() => {
    smallScreen.addEventListener('change', arrange)
    document.addEventListener('click', closeByClick)
    document.addEventListener('keydown', closeByKey)
  })
  onUnmounted(() => {
    smallScreen.removeEventListener('change', arrange)
    document.removeEventListener('click', closeByClick)
    document.removeEventListener('keydown', closeByKey)
  })
  return { expanded, toggle: () => setExpanded(!expanded.value) }
}
