import type { Node } from '../../engine/Node'
import { lieMingManager } from '../../needs/lieMingManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { Menu, menuFor } from '../bag/itemMenus'
import { wornRivals } from '../offers/betterEquip'
import { ItemIndex } from '../things/ItemConst'
import { getItemInfo, getItemInfoByRealId, getRealItems } from '../things/queries'
import { getEquipConfigById, isEquipment, isXingXiuWeijianding } from '../things/rows'
import type { Item, ShownItem } from '../things/stock'
import EquipTipsBody2 from './EquipTipsBody'
import { MenuTips } from './ThingTips'

/** The tip of a piece of equipment, with those of the worn pieces that it could replace. */
export default class EquipTips extends MenuTips {
  protected readonly panelId = PANEL_ID.EquipTips

  /** The piece itself. */
  readonly tips1 = this.part('tips1', EquipTipsBody2)
  /** The worn piece that it would replace. */
  readonly tips2 = this.part('tips2', EquipTipsBody2)
  /** The worn piece in the other hand, for bracelets and rings. */
  readonly tips3 = this.part('tips3', EquipTipsBody2)
  // the parts that can be pressed without closing the tip: `TipsPanel` reads them by these names
  readonly touch_blok_tips1_content = this.tips1.boxContent
  readonly touch_blok_tips1_suit = this.tips1.boxSuit
  readonly touch_blok_tips2_content = this.tips2.boxContent
  readonly touch_blok_tips2_suit = this.tips2.boxSuit
  readonly touch_blok_tips3_content = this.tips3.boxContent

  protected override get areas(): readonly Node[] {
    const second = this.tips2.node.active ? [this.touch_blok_tips2_content, this.touch_blok_tips2_suit] : []
    const third = this.tips3.node.active ? [this.touch_blok_tips3_content] : []
    return [
      this.touch_blok_tips1_content,
      this.touch_blok_tips1_suit,
      ...second,
      ...third,
      this.itemMenus.node,
    ]
  }

  override updateByDataSource(): void {
    const item = this.dataSource as ShownItem | null
    if (!item) return
    const worn = this.checkIsShowCompareTips(item)
    this.tips1.setSuitHide(worn !== null)
    this.tips1.worn = worn
    this.tips1.dataSource = item
    const partner = worn && this.#partnerOf(worn)
    this.mark('pair', !!partner)
    this.tips2.isReplaced = !!partner
    for (const [body, piece] of [
      [this.tips2, worn],
      [this.tips3, partner],
    ] as const) {
      body.node.active = !!piece
      body.setSuitHide(true)
      if (piece) body.dataSource = piece
    }

    const isInContainer = !!item.realId && (item.currentIndexX ?? -1) >= 0
    // no menu while the furnace is open, whose pieces are materials and products
    const isComposing = UIManager.instance?.isOpened(PANEL_ID.ComposePanel)
    this.showMenu(item as Item, isInContainer && !isComposing ? this.#menuOf(item as Item) : undefined)
  }

  /** The piece worn in the other hand. */
  #partnerOf({ id, realId, currentIndexX }: Item): Item | undefined {
    const slot = getEquipConfigById(id)?.putSpace ?? -1
    if (currentIndexX !== ItemIndex.equip) return undefined
    return wornRivals(slot).find(piece => piece && piece.realId !== realId)
  }

  /**
   * The worn piece with which the given one is compared; null if there is none, or nothing to compare. An item
   * with `showComparison: false` is shown alone, unless it is a destiny (命格).
   */
  checkIsShowCompareTips(item: ShownItem & { showComparison?: boolean }): Item | null {
    const row = isEquipment(item.id) ? getEquipConfigById(item.id) : undefined
    // spirits (器灵) and the plainest fierce beasts (凶兽) are always shown alone
    if (!row?.otherIndex || row.typeMain === ItemIndex.qiling) return null
    if (row.typeMain === ItemIndex.xiongshou && row.quality === 0) return null
    // nobody knows yet what a dusty piece is
    if (isXingXiuWeijianding(item.id)) return null
    // searched by its id, since it may be worn in the second slot of a pair
    const isWorn = !!item.realId && !!getItemInfoByRealId(item.realId, row.otherIndex)
    let worn: Item | undefined
    if (row.typeMain === ItemIndex.equipLieMing) {
      const type = lieMingManager.getEquipType(item)
      worn = getRealItems(ItemIndex.equipLieMing).find(piece => lieMingManager.getEquipType(piece) === type)
    } else if (item.showComparison !== false && !isWorn)
      worn =
        row.otherIndex === ItemIndex.equip
          ? wornRivals(row.putSpace)[0]
          : getItemInfo(row.putSpace, row.otherIndex)
    return worn && worn.realId !== item.realId ? worn : null
  }

  #menuOf(item: Item): Menu | undefined {
    const menu = menuFor(item, { isEquip: true })
    return menu === Menu.worn && !this.checkIsMyEquip(item) ? undefined : menu
  }

  /** Whether the player wears the piece and may take it off. */
  checkIsMyEquip({ realId, currentIndexX, currentIndexY }: Item): boolean {
    const worn = getItemInfo(currentIndexY, currentIndexX)
    // special pieces, like the ring of speed, stay on
    if (worn?.realId !== realId || currentIndexX === ItemIndex.equipNormal) return false
    return getEquipConfigById(worn.id)?.canTakeOff !== 0
  }
}
