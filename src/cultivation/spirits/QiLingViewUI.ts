import { ProtoId } from '../../../protocol/ids'
import { checkTongTianTaRed } from '../../bosses/sky/sky'
import { QUALITY_COLOR } from '../../config/constants'
import { DataManager } from '../../config/DataManager'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { NetAPI } from '../../core/net/NetAPI'
import { mark } from '../../engine/page/PageSkin'
import { Row } from '../../engine/page/View'
import BagCell from '../../items/bag/BagCell'
import ItemCell from '../../items/cells/ItemCell'
import { ItemIndex } from '../../items/things/ItemConst'
import { putOnEquip, takeOffEquip } from '../../items/things/moveItems'
import { getItemCountByIndex, getItemInfo } from '../../items/things/queries'
import { getEquipConfigById, getItemIcon } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import CostBoxComp from '../../ui/costs/CostBoxComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { canStep, levelOf } from '../growth/growing'
import { groups, heartItem } from './groups'
import { checkQLOneUpgrade, getQLCfgByItem, getQLMaxLevelById, suits, wornAt } from './spirits'
import { heart } from './track'

const { qilingBag } = ItemIndex
const openPanel = (panel: PANEL_ID) => () => void UIManager.instance?.showPanel(panel)

interface Cell {
  place: number
  spirit: Item | undefined
  /** Whether the spirit can go into the chosen slot. */
  fits: boolean
}
class SpiritRow extends Row<Cell> {
  readonly cell = this.part('DragCell', BagCell)

  show({ place, spirit, fits }: Cell): void {
    this.cell.registerHandler({ doubleClick: () => spirit && putOnEquip(spirit) })
    this.cell.fill(spirit, { currentIndexX: qilingBag, currentIndexY: place })
    this.mark('off', spirit !== undefined && !fits)
  }
}

/** The page of the spirits (器灵): thirteen worn ones, the bag with all others, and their common heart. */
export default class QiLingView extends UIBase {
  readonly slots = groups.flat().map(slot => ({
    button: this.button(`slots/slot_${slot}`, () => this.#choose(slot)),
    cell: this.part(`slots/slot_${slot}/ItemCell`, ItemCell),
    txtLv: this.label(`slots/slot_${slot}/txtLv`),
  }))
  readonly btnHeart = this.button('slots/btnHeart', openPanel(PANEL_ID.QLZXUpgradePanel))
  readonly imgHeart = this.sprite('slots/btnHeart/imgHeart')
  readonly btnTower = this.button('btnTower', openPanel(PANEL_ID.TongTianTaPanel))

  readonly upgradeBox = this.child('upgradeBox')
  readonly txtName = this.label('upgradeBox/txtName')
  readonly attributes = this.part('upgradeBox/attributes', AttrBaseComp)
  readonly costs = this.part('upgradeBox/costs', CostBoxComp)
  readonly ImgIsMax = this.child('upgradeBox/ImgIsMax')
  readonly btnUp = this.button('upgradeBox/btnUp', () =>
    this.request(ProtoId.C_345, { slot: this.#slot }, () => this.draw()),
  )
  readonly btnBag = this.button('upgradeBox/btnBag', () => {
    this.#wantsBag = true
    this.draw()
  })

  readonly bagBox = this.child('bagBox')
  readonly txtCount = this.label('bagBox/txtCount')
  readonly bagList = this.list('bagBox/bagList', SpiritRow)
  readonly btnSort = this.button('bagBox/btnSort', () =>
    NetAPI.sendMsg(ProtoId.C_511, { container: qilingBag }),
  )
  readonly btnRecycle = this.button('bagBox/btnRecycle', openPanel(PANEL_ID.QiLingRecyclePanel))

  #slot = 0
  /** The player has opened the bag. It stays open until he chooses another slot. */
  #wantsBag = false

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.ITEM_CHANGE, () => this.node.running && this.draw())
    events.addEvent(EventType.QLZX_LEVEL_CHANGE, () => this.#drawHeart())
  }
  override draw(): void {
    for (const [slot, { button, cell, txtLv }] of this.slots.entries()) {
      const spirit = wornAt(slot)
      cell.init(spirit, { showBinded: false, isAuto: false })
      cell.registerHandler({ doubleClick: () => spirit && takeOffEquip(spirit) })
      txtLv.text = spirit ? `${spirit.lv || 1}级` : ''
      mark(button.node, 'on', slot === this.#slot)
      mark(button.node, 'news', checkQLOneUpgrade(spirit))
    }
    this.#drawChosen()
    this.#drawBag()
    this.#drawHeart()
    mark(this.btnTower.node, 'news', checkTongTianTaRed())
  }

  #choose(slot: number): void {
    this.#slot = slot
    this.#wantsBag = false
    this.draw()
  }

  #drawChosen(): void {
    const spirit = wornAt(this.#slot)
    const isShown = spirit !== undefined && !this.#wantsBag
    this.upgradeBox.active = isShown
    this.bagBox.active = !isShown
    if (!spirit) return
    const row = getQLCfgByItem(spirit)
    const { magics = [], magicsPars = [], specialMagics = [], specialMagicsPars = [] } = row ?? {}
    this.txtName.text = row?.name ?? ''
    this.txtName.color = QUALITY_COLOR[getEquipConfigById(spirit.id)?.quality ?? 0] ?? ''
    this.attributes.init([...magics, ...specialMagics], [...magicsPars, ...specialMagicsPars])
    const isTop = (spirit.lv || 1) >= getQLMaxLevelById(spirit.id)
    this.costs.node.active = !isTop
    if (!isTop) this.costs.init(row?.needItem, { format: true })
    this.ImgIsMax.active = isTop
    this.btnUp.interactable = !isTop
    mark(this.btnUp.node, 'news', checkQLOneUpgrade(spirit))
  }

  #drawBag(): void {
    const size = DataManager.getGlobalInt('qiLingBagMax') || 0
    this.txtCount.text = `${getItemCountByIndex(qilingBag)}/${size}`
    this.bagList.data = Array.from({ length: size }, (_, place) => {
      const spirit = getItemInfo(place, qilingBag)
      return { place, spirit, fits: spirit !== undefined && suits(spirit, this.#slot) }
    })
  }

  #drawHeart(): void {
    const level = levelOf(heart)
    void this.imgHeart.load(getItemIcon(heartItem(level)))
    this.imgHeart.gray = level === 0
    mark(this.btnHeart.node, 'news', canStep(heart))
  }
}
