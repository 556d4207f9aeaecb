import { ref } from 'vue'

const changes = ref(0)
let actionsOut = 0

/** How many actions the portal has answered: what was asked for before the last one may lack what it has changed. It can be watched. */
export const changeCount = (): number => changes.value

export function portalHasChanged(): void {
  changes.value++
}

/** Whether an action is under way: a reload of the page would swallow its outcome. One whose session has ended stays so. */
export const isActionOut = (): boolean => actionsOut > 0

/** Counts an action as under way until the returned function is called. */
export function actionStarts(): () => void {
  actionsOut++
  return () => { actionsOut-- }
}
