import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { widget } from '../../engine/page/View'
import { TipsComp } from '../../ui/tips/TipsComp'
import { SysOpenManager } from '../systems/SysOpenManager'

/** Gives an icon button a tip with its name and key. */
export function addNameTip(node: Node, system = '', key = SysOpenManager.getOpenByDataId(system)?.key): void {
  const name = elementOf(node).getAttribute('aria-label') ?? ''
  widget(node, TipsComp).setData(key ? `${name}（${key}）` : name)
}
