import { onScopeDispose, ref } from 'vue'

const pass = (us: string, biz: string, fashion: string) => [
  'myidea.com', 'myclass.online', `${us}.us`, 'ourteam.net', 'mycafe.com.au', `${biz}.biz`, 'foryou.gift', `${fashion}.fashion`, 'mycorner.shop',
]
const examples = [
  ...pass('mytown', 'myfirm', 'mynewlabel'),
  ...pass('ourclub', 'myfamilyfirm', 'mynewlabel'),
  ...pass('mytown', 'myfamilyfirm', 'mylabel'),
  'myidea.com',
]

/** Example names that type themselves, one after the other. The last one stays. */
export function useTypingPlaceholder() {
  const placeholder = ref('')
  let timer = 0
  const pause = (milliseconds: number) => new Promise((resolve) => { timer = window.setTimeout(resolve, milliseconds) })

  async function runPhrases(): Promise<void> {
    for (const name of examples) {
      placeholder.value = ''
      for (const letter of name) {
        placeholder.value += letter
        await pause(200)
      }
      await pause(2000)
    }
  }

  void runPhrases()
  onScopeDispose(() => clearTimeout(timer))
  return placeholder
}
