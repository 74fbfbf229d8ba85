// Makes choices in any window as a player would, and reads them back.
import type { Node } from '../../engine/Node'
import { EditBox } from '../../engine/page/EditBox'
import { elementOf } from '../../engine/page/PageSkin'
import { Toggle } from '../../engine/page/Toggle'
import NumberStepComp from '../costs/NumberStepComp'
import { ListComp, SelectedType } from '../widgets/ListComp'
import { TabComp } from '../widgets/TabComp'

/** The visible parts of a window, without those inside rows and tabs. */
function* partsOf(node: Node): Generator<Node> {
  if (!node.running) return
  yield node
  if (!node.getComponent(ListComp) && !node.getComponent(TabComp))
    for (const child of node.children) yield* partsOf(child)
}

/**
 * Selects the last tab everywhere, then the last row, then raises numbers, types into boxes and scrolls. The order
 * matters, because a tab shows other lists, and a row other boxes.
 */
export function makeChoices(root: Node): void {
  for (const node of partsOf(root)) {
    const tabs = node.getComponent(TabComp)
    if (tabs) tabs.selectIndex = node.children.findLastIndex(tab => tab.active)
  }
  for (const node of partsOf(root)) {
    const list = node.getComponent(ListComp)
    if (list && list.selectedMode !== SelectedType.NONE && list.count > 1) list.selectedId = list.count - 1
  }
  for (const node of partsOf(root)) {
    const step = node.getComponent(NumberStepComp)
    if (step) step.value += 1
    const box = node.getComponent(EditBox)
    if (box && !node.parent?.getComponent(NumberStepComp)) {
      box.text = '2'
      elementOf(node).dispatchEvent(new Event('input'))
    }
    const el = elementOf(node)
    if (el.classList.contains('scroll')) el.scrollTop += 30
  }
}

/** The current choices, by the path of each part in the window. */
export function choicesIn(root: Node): Record<string, unknown> {
  const choices: Record<string, unknown> = {}
  for (const node of partsOf(root)) {
    const name = node.path.slice(root.path.length)
    const el = elementOf(node)
    const list = node.getComponent(ListComp)
    if (list && list.selectedMode !== SelectedType.NONE) choices[`${name} row`] = list.selectedId
    if (el.classList.contains('scroll')) choices[`${name} scrolled`] = el.scrollTop
    const tabs = node.getComponent(TabComp)
    if (tabs) choices[`${name} tab`] = tabs.selectIndex
    const box = node.getComponent(EditBox)
    if (box) choices[`${name} text`] = box.text
    const toggle = node.getComponent(Toggle)
    if (toggle) choices[`${name} on`] = toggle.isChecked
  }
  return choices
}
