// The menu of an item: what the player can do with it, depending on where it is.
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

/** An entry of a menu. */
export interface ItemMenu {
  label: string
  run(item: Item): void
  /** Says whether the entry suits the item; without it the entry always does. */
  fits?(item: Item): boolean
  /** Set if the action can't be undone; the button is red. */
  isFinal?: true
}

/** The furnace's tab for decomposing. */
export const DECOMPOSE_TAB = 1

const actions = {
  use: {
    label: '使用',
    run: item => try2UseItem(item),
    fits({ id }) {
      const row = itemRow(id)
      return row !== undefined && (row.canUse !== 0 || row.openType !== undefined)
    },
  },
  split: {
    label: '拆分',
    run: item => UIManager.instance?.showPanel(PANEL_ID.ItemSplitPanel, item),
    fits: ({ count }) => count > 1,
  },
  discard: {
    // on Drovan editions the item only falls to the ground (`sendDelItem`)
    get label() {
      return PfManger.isDrovan ? '丢弃' : '销毁'
    },
    run: item => dropDelete(item),
    isFinal: true,
  },
  wear: {
    label: '穿戴',
    run: item => putOnEquip(item),
    fits: item => !isXingXiuWeijianding(item.id) && checkCanPutOn(item),
  },
  // in none of the menus below
  decompose: {
    label: '分解',
    run: ({ id }) => UIManager.instance?.showPanel(PANEL_ID.ComposePanel, { tab: DECOMPOSE_TAB, itemId: id }),
    fits: ({ id }) => DataManager.getData('DecomposeCfg', id) !== undefined,
  },
  takeOff: { label: '脱下', run: takeOffEquip },
  store: { label: '存放', run: item => movePosition(item, ItemIndex.storage) },
  fetch: { label: '取出', run: item => movePosition(item, ItemIndex.packge) },
  pickUpDestiny: { label: '拾取', run: item => lieMingManager.pickup(item) },
  engulfNewDestiny: { label: '吞噬', run: item => lieMingManager.engulfEquip(item, ItemIndex.lieMingPackge) },
  engulfDestiny: {
    label: '吞噬',
    run: item => lieMingManager.minggeEngulfEquip(item, ItemIndex.mingGePackge),
  },
  lock: { label: '锁定', run: item => lieMingManager.lockEquip(item) },
  unlock: { label: '解锁', run: item => lieMingManager.unlockEquip(item) },
  wearDestiny: {
    label: '装备',
    run: item => EventUtils.instance.emit(EventType.PUT_ON_LIEMING_EQUIP, item),
  },
  appraise: {
    label: '鉴定',
    run: item => UIManager.instance?.showPanel(PANEL_ID.XingXiuJdPanel, item),
    fits: ({ id }) => isXingXiuWeijianding(id),
  },
  takeFromHunt: { label: '提取', run: takeFromHunt },
} satisfies Record<string, ItemMenu>

/** The menus, by where the item is. */
export enum Menu {
  itemInBag,
  gearInBag,
  worn,
  /** in the bag, while the storage is open next to it */
  besideStorage,
  inStorage,
  /** a destiny (命格) that the player has just won */
  newDestiny,
  destiny,
  lockedDestiny,
  /** a find of a treasure hunt (寻宝) */
  inHuntBag,
}

const menus: Record<Menu, readonly (keyof typeof actions)[]> = {
  [Menu.itemInBag]: ['use', 'split', 'discard'],
  [Menu.gearInBag]: ['wear', 'discard', 'appraise'],
  [Menu.worn]: ['takeOff'],
  [Menu.besideStorage]: ['store', 'split'],
  [Menu.inStorage]: ['fetch'],
  [Menu.newDestiny]: ['pickUpDestiny', 'engulfNewDestiny'],
  [Menu.destiny]: ['wearDestiny', 'engulfDestiny', 'lock'],
  [Menu.lockedDestiny]: ['wearDestiny', 'engulfDestiny', 'unlock'],
  [Menu.inHuntBag]: ['takeFromHunt'],
}

/** The entries of a menu that suit the item. */
export const menuOf = (menu: Menu, item: Item): ItemMenu[] =>
  menus[menu].map((name): ItemMenu => actions[name]).filter(({ fits }) => fits?.(item) ?? true)

// ---- which menu ----

/** The page of the bag's window that is open; null for others. */
function shownPage(): 'bag' | 'storage' | null {
  const panel = UIManager.instance?.getPanelByName<BagPanel>(PANEL_ID.BagPanel)
  // the indices of its pages
  if (panel?.curSubIndex === 0) return 'bag'
  return panel?.curSubIndex === 1 ? 'storage' : null
}

/** Whether the storage is open with its option to move items by a single tap, which then shows no tip. */
export function movesByTap(): boolean {
  const panel = UIManager.instance?.getPanelByName<BagPanel>(PANEL_ID.BagPanel)
  const view = panel?.subNode.find('StorageViewUI')?.getComponent('UIBase') as StorageView | null | undefined
  return shownPage() === 'storage' && (view?.isQuick ?? false)
}

/** Other players' items have containers and slots like the player's own, so that the id has to be compared, too. */
const isOwn = ({ realId, currentIndexX, currentIndexY }: Item): boolean =>
  getItemInfo(currentIndexY, currentIndexX)?.realId === realId

/**
 * The menu for an item; undefined if nothing can be done with it where it is shown. `isEquip` says whether it is a piece
 * of equipment.
 */
export function menuFor(item: Item, { isEquip = false } = {}): Menu | undefined {
  switch (item.currentIndexX) {
    case ItemIndex.packge: {
      if (!isOwn(item)) return undefined
      const page = shownPage()
      if (page === 'storage') return Menu.besideStorage
      if (page !== 'bag') return undefined
      return isEquip ? Menu.gearInBag : Menu.itemInBag
    }
    case ItemIndex.storage:
      return Menu.inStorage
    case ItemIndex.xunbaoBag:
      return Menu.inHuntBag
  }
  if (!isEquip) return undefined
  switch (item.currentIndexX) {
    case ItemIndex.lieMingPackge:
      return Menu.newDestiny
    case ItemIndex.mingGePackge:
      return item.isLock ? Menu.lockedDestiny : Menu.destiny
    case ItemIndex.qilingBag:
      return Menu.gearInBag
    default:
      return isOwn(item) ? Menu.worn : undefined
  }
}
