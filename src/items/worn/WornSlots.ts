import './WornSlots.css'
import type { ViewPlayerInfo } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { DragGroup } from '../../ui/dragging/dragging'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/tipsViews'
import BagCell from '../bag/BagCell'
import { takeOffEquip } from '../things/moveItems'
import { getItemInfo } from '../things/queries'

type Slot = readonly [container: number, slot: number]

/** Slots of worn gear in a window of their own: the player's, or those of somebody whom one looks at. */
export abstract class WornSlots extends UIPanel {
  protected abstract readonly slots: readonly Slot[]
  /** Nothing for the player's own. */
  otherPlayer: ViewPlayerInfo | null = null

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(EventType.WEIDUI_CHANGE, changed => {
      const isShown = this.slots.some(([container]) => changed.includes(container))
      if (isShown && this.node.running) this.updateEquips()
    })
  }

  override refresh(otherPlayer?: ViewPlayerInfo | null): void {
    this.otherPlayer = otherPlayer ?? null
    this.updateEquips()
  }

  updateEquips(): void {
    for (const [i, slot] of this.slots.entries()) this.#draw(i, slot)
  }

  #draw(index: number, [container, slot]: Slot): void {
    const cell = this.part(`equipBox/cell${index}/cell`, BagCell)
    const hint = DataManager.getData('EquipTipsCfg', `${container}_${slot}`)?.desc
    if (hint) this.part(`equipBox/cell${index}`, TipsComp).setData(hint, TIPS_TYPE.NORMAL_TIPS)
    const item = this.otherPlayer
      ? this.otherPlayer.addList.find(
          ({ currentIndexX, currentIndexY }) => currentIndexX === container && currentIndexY === slot,
        )
      : getItemInfo(slot, container)
    const isOwn = !this.otherPlayer
    cell.registerHandler(
      () => {},
      () => {
        if (item && isOwn) takeOffEquip(item)
      },
    )
    cell.fill(item, { currentIndexX: container, currentIndexY: slot, dragGroup: DragGroup.Equip })
    cell.isDragAble = !!item && isOwn
  }
}
