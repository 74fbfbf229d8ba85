import type { Node } from '../../engine/Node'
import { elementOf } from '../../engine/page/PageSkin'
import { widget } from '../../engine/page/View'
import type { NormalTipsData } from '../../ui/tips/NormalTipsUI'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/TipsManager'
import { SysOpenManager } from '../systems/SysOpenManager'

interface KeyOptions {
  /** The system that the button opens, whose key the tip names. */
  system?: string | undefined
  /** The key itself, if the button opens no system. */
  key?: string | undefined
}

/** Gives an icon button a tip with its name and key. */
export function addNameTip(node: Node, { system = '', key }: KeyOptions = {}): void {
  const name = elementOf(node).getAttribute('aria-label') ?? ''
  key ??= SysOpenManager.getOpenByDataId(system)?.key
  widget(node, TipsComp).setData(key ? `${name}（${key}）` : name)
}

/** Gives a part of the screen a tip about the player's coins, charms or experience, which phones show, too. */
export function addValueTip(node: Node, value: 'money' | 'gold' | 'exp', { maxWidth = 200 } = {}): void {
  const tip: NormalTipsData = { content: value, forceShow: true, maxWidth }
  widget(node, TipsComp).setData(tip, TIPS_TYPE.NORMAL_TIPS)
}
