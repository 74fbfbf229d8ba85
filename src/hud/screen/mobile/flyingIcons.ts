import { ConfigAPI } from '../../../core/ConfigAPI'
import { MyUtils } from '../../../core/MyUtils'
import { PoolManager, PoolType } from '../../../core/PoolManager'
import type { Node } from '../../../engine/Node'
import { tween } from '../../../engine/tween'
import ResourceComp from '../../../ui/notices/ResourceCompUI'
import UIManager from '../../../ui/panels/UIManager'

/** Seconds between two icons. */
const PACE = 0.02

/** Lets icons burst out of the middle of the screen and gather on a part of it. */
export function flyIcons(frame: string, count: number, target: Node, tag: number): void {
  const layer = UIManager.instance?.TopUILayer
  if (!layer || ConfigAPI.isInBackground) return
  const position = target.toScreen()
  const end = layer.fromScreen(position.x, position.y)
  for (let i = 0; i < count; i++) {
    const icon = PoolManager.create(PoolType.Resource)
    if (!icon) return
    icon.getComponent(ResourceComp)?.showMainUIRes(frame)
    layer.addChild(icon)
    icon.setPosition(0, 0)
    icon.active = false
    const angle = (MyUtils.randomNum(-180, 180) * Math.PI) / 180
    const radius = MyUtils.randomNum(80, 180)
    tween(icon)
      .tag(tag)
      .delay(PACE * i)
      .call(() => {
        icon.active = true
      })
      .to(0.2, { x: Math.sin(angle) * radius, y: Math.cos(angle) * radius }, 'sineOut')
      .to(0.5, end, 'sineIn')
      .call(() => PoolManager.recycle(icon, PoolType.Resource))
      .start()
  }
}

/** The number of icons for a gain of experience below a certain amount. */
const iconCounts: readonly (readonly [below: number, icons: number])[] = [
  [2_000_000, 3],
  [10_000_000, 5],
  [40_000_000, 8],
  [Number.POSITIVE_INFINITY, 12],
]
/** Lets icons fly for a gain of experience. */
export function flyExperience(gained: number, target: Node, tag: number): void {
  // the icons would fly across an open window
  if (UIManager.instance?.isBusy) return
  const [, icons = 0] = iconCounts.find(([below]) => gained < below) ?? []
  flyIcons('main_expIcon', icons, target, tag)
}
