import type { ViewPlayerInfo } from '../../../protocol/codec'
import { DataManager } from '../../config/DataManager'
import { first, rows } from '../../core/rowQueries'
import { DragGroup } from '../../ui/dragging/dragging'
import type { TipsComp } from '../../ui/tips/TipsComp'
import { TIPS_TYPE } from '../../ui/tips/tipsViews'
import type BagCell from '../bag/BagCell'
import { takeOffEquip } from '../things/moveItems'
import { placesOf } from '../things/pairs'
import { getItemInfo } from '../things/queries'
import type { Item } from '../things/stock'

/** A slot of worn equipment. */
export type Slot = readonly [container: number, slot: number]

/** The piece in a slot of the player, or of the character at whom he looks. */
export function wornIn([container, slot]: Slot, other?: ViewPlayerInfo | null): Item | null | undefined {
  if (!other) return getItemInfo(slot, container)
  // after two entries for one slot, the later one is the present piece
  return other.addList.findLast(
    ({ currentIndexX, currentIndexY }) => currentIndexX === container && currentIndexY === slot,
  )
}

/** Fills the cell of a worn slot. With `isFree` a piece can be dragged away, or taken off by a double click. */
export function showWorn(
  cell: BagCell,
  tip: TipsComp,
  position: Slot,
  item: Item | null | undefined,
  { isFree = true } = {},
) {
  const [container, slot] = position
  const hint = DataManager.getData('EquipTipsCfg', `${container}_${slot}`)?.desc
  // a piece has its own tip; the hint is for the empty slot
  if (hint && !item) tip.setData({ content: hint, forceShow: true }, TIPS_TYPE.NORMAL_TIPS)
  else tip.unRegisterTips()
  cell.registerHandler({
    doubleClick: () => {
      if (item && isFree) takeOffEquip(item)
    },
  })
  cell.fill(item, { currentIndexX: container, currentIndexY: slot, dragGroup: DragGroup.Equip })
  cell.isDragAble = !!item && isFree
}

/** The picture of an empty slot: the icon of the first piece that fits. */
export function emptyPicture([otherIndex, putSpace]: Slot): string {
  const plainest = first('EquipCfg', { otherIndex, putSpace })
  return plainest ? `equipicon/${plainest.iconId}` : ''
}

/** Returns a test for slots: whether any equipment fits. Windows leave the others out. */
export function slotsWithGear(): (at: Slot) => boolean {
  const filled = new Set<string>()
  for (const row of rows('EquipCfg'))
    for (const place of placesOf(row)) filled.add(`${row.otherIndex}_${place}`)
  return ([container, slot]) => filled.has(`${container}_${slot}`)
}
