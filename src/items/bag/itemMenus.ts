// What one can do with a thing, by where it lies.
import { DataManager } from '../../config/DataManager'
import { EventType } from '../../core/EventType'
import { EventUtils } from '../../core/EventUtils'
import { lieMingManager } from '../../needs/lieMingManager'
import { PfManger } from '../../platform/channel/PfManger'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { ItemIndex } from '../things/ItemConst'
import { dropDelete, movePosition, putOnEquip, takeFromHunt, takeOffEquip } from '../things/moveItems'
import { getItemInfo } from '../things/queries'
import { isXingXiuWeijianding, itemRow } from '../things/rows'
import { checkCanPutOn } from '../things/rules'
import type { Item } from '../things/stock'
import { try2UseItem } from '../things/useItem'
import type BagPanel from './BagPanelUI'
import type StorageView from './StorageViewUI'

export interface ItemMenu {
  label: string
  run(item: Item): void
  /** Always without it. */
  fits?(item: Item): boolean
  /** There is no way back. */
  isFinal?: true
}

const actions: Record<number, ItemMenu> = {
  1: {
    label: '使用',
    run: item => try2UseItem(item),
    fits({ id }) {
      const row = itemRow(id)
      return row !== undefined && (row.canUse !== 0 || row.openType !== undefined)
    },
  },
  2: {
    label: '拆分',
    run: item => UIManager.instance?.showPanel(PANEL_ID.ItemSplitPanel, item),
    fits: ({ count }) => count > 1,
  },
  3: {
    get label() {
      return PfManger.isDrovan ? '丢弃' : '销毁'
    },
    run: item => dropDelete(item),
    isFinal: true,
  },
  4: {
    label: '穿戴',
    run: item => putOnEquip(item),
    fits: item => !isXingXiuWeijianding(item.id) && checkCanPutOn(item),
  },
  5: {
    label: '分解',
    run: ({ id }) => UIManager.instance?.showPanel(PANEL_ID.ComposePanel, { tab: 1, itemId: id }),
    fits: ({ id }) => DataManager.getData('DecomposeCfg', id) !== undefined,
  },
  6: { label: '脱下', run: takeOffEquip },
  7: { label: '存放', run: item => movePosition(item, ItemIndex.storage) },
  8: { label: '取出', run: item => movePosition(item, ItemIndex.packge) },
  9: { label: '拾取', run: item => lieMingManager.pickup(item) },
  10: { label: '吞噬', run: item => lieMingManager.engulfEquip(item, ItemIndex.lieMingPackge) },
  11: { label: '吞噬', run: item => lieMingManager.minggeEngulfEquip(item, ItemIndex.mingGePackge) },
  12: { label: '锁定', run: item => lieMingManager.lockEquip(item) },
  13: { label: '解锁', run: item => lieMingManager.unlockEquip(item) },
  14: { label: '装备', run: item => EventUtils.instance.emit(EventType.PUT_ON_LIEMING_EQUIP, item) },
  15: {
    label: '鉴定',
    run: item => UIManager.instance?.showPanel(PANEL_ID.XingXiuJdPanel, item),
    fits: ({ id }) => isXingXiuWeijianding(id),
  },
  16: { label: '提取', run: takeFromHunt },
}

const sets: readonly (readonly number[])[] = [
  ...[[1, 2, 3], [4, 3, 15], [6], [7, 2], [8]],
  ...[[9, 10], [14, 11, 12], [14, 11, 13], [16]],
]

export const menuOf = (set: number, item: Item): ItemMenu[] =>
  (sets[set] ?? []).flatMap(action => actions[action] ?? []).filter(({ fits }) => fits?.(item) ?? true)

// ---- which set ----

/** The page of the bag's window that is in sight. */
function shownPage(): 'bag' | 'storage' | null {
  const panel = UIManager.instance?.getPanelByName<BagPanel>(PANEL_ID.BagPanel)
  return panel?.curSubIndex === 0 ? 'bag' : panel?.curSubIndex === 1 ? 'storage' : null
}

/** The storage is in sight, and a tap there moves things instead of showing their tips. */
export function movesByTap(): boolean {
  const panel = UIManager.instance?.getPanelByName<BagPanel>(PANEL_ID.BagPanel)
  const view = panel?.subNode.find('StorageViewUI')?.getComponent('UIBase') as StorageView | null | undefined
  return shownPage() === 'storage' && (view?.isQuick ?? false)
}

/** Lists of others' things count their places as one's own do. */
const isOwn = ({ realId, currentIndexX, currentIndexY }: Item): boolean =>
  getItemInfo(currentIndexY, currentIndexX)?.realId === realId

/** Nothing for what can't be handled where it is shown. */
export function menuSet(item: Item, { isEquip = false } = {}): number | undefined {
  switch (item.currentIndexX) {
    case ItemIndex.packge: {
      if (!isOwn(item)) return undefined
      const page = shownPage()
      return page === 'bag' ? (isEquip ? 1 : 0) : page === 'storage' ? 3 : undefined
    }
    case ItemIndex.storage:
      return 4
    case ItemIndex.xunbaoBag:
      return 8
  }
  if (!isEquip) return undefined
  switch (item.currentIndexX) {
    case ItemIndex.lieMingPackge:
      return 5
    case ItemIndex.mingGePackge:
      return item.isLock ? 7 : 6
    case ItemIndex.qilingBag:
      return 1
    default:
      return isOwn(item) ? 2 : undefined
  }
}
