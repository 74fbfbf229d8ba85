import { ProtoId } from '../../../protocol/ids'
import { POP_CHECK_CONST } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { MagicManager } from '../../core/MagicManager'
import { NetAPI } from '../../core/net/NetAPI'
import { multiply } from '../../core/numbers'
import { mark } from '../../engine/page/PageSkin'
import { PieceRow } from '../../forging/levels/PieceRow'
import SlotCell from '../../forging/levels/SlotCell'
import { ItemIndex } from '../../items/things/ItemConst'
import { getEquipConfigById, getItemName } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import CostBoxComp from '../../ui/costs/CostBoxComp'
import { UIBase } from '../../ui/panels/UIBase'
import { PopManager } from '../../ui/questions/PopManager'
import { TabComp } from '../../ui/widgets/TabComp'
import {
  checkEquipXiLian,
  checkXiLianMagicRed,
  TOP,
  VereDiWashing,
  type Washed,
  washablePieces,
} from './VereDiWashing'
import { isRate, washedValue } from './washed'

const ATTRIBUTES = [0, 1, 2, 3, 4]
/** The row of `LangCfg` with the rules. */
const RULES = 45
/** The question about an unsaved result, which the player can switch off. */
const check = POP_CHECK_CONST.SHENZHUXILIAN

/**
 * The page that washes (洗炼) the ornaments of gods and demons attribute by attribute. The player decides whether to keep
 * a result. If he leaves without deciding, or the answer was lost, the result is shown again when he returns.
 */
export default class SMXiLianView extends UIBase {
  /**
   * Whether the player can leave the shown attribute without a question. False while it has an unsaved result that
   * isn't worse than its current value.
   */
  static isSave = true
  /** Discards the result. */
  static giveUp(): void {
    SMXiLianView.isSave = true
    VereDiWashing.giveUp()
  }

  readonly weidu = ItemIndex.shenShiEquip
  readonly list_left = this.list('list_left', PieceRow)
  readonly txt_empty = this.child('txt_empty')
  readonly select_item = this.child('select_item')
  readonly item_now = this.part('select_item/item_now', SlotCell)
  readonly title1 = this.label('select_item/title1')
  readonly attr_checks2 = this.part('select_item/attr_checks2', TabComp)
  readonly attributes = ATTRIBUTES.map(i => {
    const path = `select_item/attr_checks2/attr${i}`
    return {
      txtAttr: this.label(`${path}/txtAttr`),
      txtPar: this.label(`${path}/txtPar`),
      /** The highest value that washing can give, with the reached and the highest percentage: "满:30-60(120%/200%)". */
      LabelComp: this.label(`${path}/LabelComp`),
      com_red: this.child(`${path}/com_red`),
    }
  })
  readonly nowStats = this.child('select_item/nowStats')
  readonly txtBefore = this.label('select_item/nowStats/txtBefore')
  readonly txtAfter = this.label('select_item/nowStats/txtAfter')
  readonly attr_up = this.child('select_item/nowStats/attr_up')
  readonly attr_down = this.child('select_item/nowStats/attr_down')
  readonly cost_ietm = this.part('select_item/cost_ietm', CostBoxComp)
  readonly btnUpLv = this.button('select_item/btnUpLv', () => this.#afterConfirm(() => this.#wash()))
  readonly btnRed = this.child('select_item/btnUpLv/btnRed')
  readonly btn_save = this.button('select_item/btn_save', () => this.#save())
  readonly btnHelp = this.button('select_item/btnHelp', () => PopManager.openRule(DataAPI.getLang(RULES)))

  selectIndex = -1
  selectEquipData: Item | undefined

  override onLoad(): void {
    super.onLoad()
    this.list_left.selectedCallBack = (_row, _index, _before, piece) => {
      if (piece && piece.slot !== this.selectIndex) this.#afterConfirm(() => this.#choose(piece.slot))
    }
    this.attr_checks2.onSelectCheckCb = index => {
      // If the player has turned the question off, the attribute changes at once. The result isn't discarded then, and
      // is shown again when he returns to its attribute.
      const isAsked = !SMXiLianView.isSave && !PopManager.hasCheckType(check)
      if (!isAsked) return true
      this.#afterConfirm(() => {
        this.attr_checks2.selectIndex = index
      })
      return false
    }
    this.attr_checks2.onSelectCb = () => this.#showAttribute()
    const events = EventProxy.create(this.node)
    events.addEvent('WASHED', result => this.node.running && this.#onResult(result))
    const redraw = () => this.node.running && this.draw()
    events.addEvent('WASH_SAVED', redraw)
    events.addEvent(EventType.ITEM_CHANGE, redraw)
  }

  /** Chooses the piece with an undecided result, otherwise the first one. */
  override refresh(): void {
    const { waiting } = VereDiWashing
    const pieces = washablePieces()
    const piece = pieces.find(({ currentIndexY }) => currentIndexY === waiting?.buwei) ?? pieces[0]
    this.#showPieces()
    if (piece) this.#choose(piece.currentIndexY, waiting?.magic)
  }
  /** Closing the page ends the question about an unsaved result. The result is shown again when the page opens. */
  override preClose(): void {
    SMXiLianView.isSave = true
  }
  override onDisable(): void {
    SMXiLianView.isSave = true
  }

  /**
   * Runs `go` at once if no better result is waiting. Otherwise it asks first whether to discard the result; if the
   * player has turned this question off, it is discarded without one.
   */
  #afterConfirm(go: () => void): void {
    if (SMXiLianView.isSave) {
      go()
      return
    }
    const discardAndGo = () => {
      SMXiLianView.giveUp()
      go()
    }
    // the list has already marked the piece that was pressed
    const markFormerPiece = () => this.#showPieces()
    PopManager.openPop(Lang.xilian_better_tips, discardAndGo, { onCancel: markFormerPiece, check })
  }

  // ---- the pieces ----

  #showPieces(): void {
    const pieces = washablePieces()
    this.txt_empty.active = !pieces.length
    this.list_left.node.active = this.select_item.active = pieces.length > 0
    this.list_left.data = pieces.map(item => ({
      slot: item.currentIndexY,
      item,
      emptyPicture: '',
      level: '',
      isDue: checkEquipXiLian(item.id),
      name: getItemName(item.id),
      type: getEquipConfigById(item.id)?.type_str ?? '',
    }))
    this.list_left.selectedId = pieces.findIndex(item => item.currentIndexY === this.selectIndex)
  }

  /** Chooses a piece and one of its attributes, by default the first one. */
  #choose(slot: number, magic?: string): void {
    this.selectIndex = slot
    this.#showPieces()
    this.#showPiece()
    const attributeIndex = Math.max(0, VereDiWashing.afterMagics.indexOf(magic ?? ''))
    this.attr_checks2.open(attributeIndex)
  }

  #showPiece(): void {
    const item = washablePieces().find(({ currentIndexY }) => currentIndexY === this.selectIndex)
    this.selectEquipData = item
    if (!item) return
    VereDiWashing.refreshXilianAfterMagic(item.id)
    this.item_now.show(
      { name: getItemName(item.id), item, emptyPicture: '', level: '', isDue: false },
      { hasTip: true },
    )
    this.title1.text = getItemName(item.id)
    const { afterMagics, afterMagicPars, afterMagicPars2 } = VereDiWashing
    for (const [i, parts] of this.attributes.entries()) {
      const magic = afterMagics[i]
      this.attr_checks2.setToggleActive(i, magic !== undefined)
      if (magic === undefined) continue
      const [name, value] = textOf(magic, afterMagicPars[i] ?? '')
      parts.txtAttr.text = name
      parts.txtPar.text = value
      const limit = `满:${this.#limitOf(i, magic)}`
      const reachedShare = afterMagicPars2[i]
      parts.LabelComp.text = reachedShare ? `${limit}(${reachedShare}${this.#maxRate(magic) * 100}%)` : limit
      parts.com_red.active = checkXiLianMagicRed(item.id, magic)
    }
  }
  /** The highest factor that washing can give. For rates, which aren't multiplied, it is the highest value. */
  #maxRate(magic: string): number {
    const top = VereDiWashing.getSSEquipsAttrXiLianMax(this.weidu, this.selectIndex, magic, TOP)
    return top?.magicParsMaxShow ?? 1
  }
  /** The highest value that washing can give, as a text. */
  #limitOf(index: number, magic: string): string {
    const maxRate = this.#maxRate(magic)
    if (isRate(magic)) return `${multiply(maxRate, 100)}%`
    return washedValue(magic, VereDiWashing.baseMagicPars[index] ?? '', maxRate).replace(',', '-')
  }

  // ---- the chosen attribute ----

  get #magic(): string {
    return VereDiWashing.afterMagics[this.attr_checks2.selectIndex] ?? ''
  }

  #showAttribute(): void {
    const magic = this.#magic
    const { level } = VereDiWashing.getXiLianLvByAttr(this.weidu, this.selectIndex, magic)
    const row = VereDiWashing.getSSEquipsAttrXiLianMax(this.weidu, this.selectIndex, magic, level)
    const isFull = level >= TOP
    this.cost_ietm.node.active = !isFull
    this.cost_ietm.init(row?.needItem)
    this.btnUpLv.interactable = !isFull
    this.#showResult()
    // while a better result waits, the red dot leads to saving: washing again would discard that result
    const isBetter = !SMXiLianView.isSave
    mark(this.btn_save.node, 'news', isBetter)
    const item = this.selectEquipData
    this.btnRed.active = !isBetter && item !== undefined && checkXiLianMagicRed(item.id, magic)
  }

  #showResult(): void {
    const { waiting, baseMagicPars, afterMagicPars } = VereDiWashing
    const index = this.attr_checks2.selectIndex
    const isHere = waiting?.buwei === this.selectIndex && waiting.magic === this.#magic
    this.nowStats.active = this.btn_save.node.active = isHere
    if (!isHere) {
      SMXiLianView.isSave = true
      return
    }
    const isWorse = VereDiWashing.isWorse(waiting)
    // nobody needs to be asked about a worse result
    SMXiLianView.isSave = isWorse
    const { magic, rate } = waiting
    const [name, before] = textOf(magic, afterMagicPars[index] ?? '')
    this.txtBefore.text = `${name} ${before}`
    this.txtAfter.text = textOf(magic, washedValue(magic, baseMagicPars[index] ?? '', rate))[1]
    this.attr_up.active = !isWorse
    this.attr_down.active = isWorse
  }

  /** Redraws without changing the chosen attribute or the undecided result. */
  override draw(): void {
    const isWorn = washablePieces().some(({ currentIndexY }) => currentIndexY === this.selectIndex)
    if (!isWorn) {
      this.refresh()
      return
    }
    this.#showPieces()
    this.#showPiece()
    this.#showAttribute()
  }

  // ---- washing and saving ----

  #wash(): void {
    if (!this.selectEquipData) return
    const place = { container: this.weidu, slot: this.selectIndex }
    NetAPI.sendMsg(ProtoId.C_929, { ...place, magic: this.#magic })
  }
  #save(): void {
    const { waiting } = VereDiWashing
    if (!waiting) return
    const place = { container: this.weidu, slot: waiting.buwei }
    NetAPI.sendMsg(ProtoId.C_930, { ...place, magic: waiting.magic })
  }
  /** Shows the result of a wash, even if the player has chosen another piece or attribute since the request. */
  #onResult({ buwei, magic }: Washed): void {
    if (buwei !== this.selectIndex || magic !== this.#magic) this.#choose(buwei, magic)
    else this.draw()
  }
}

/** The name and the value of an attribute, as the player reads them. */
function textOf(magic: string, value: string): [name: string, value: string] {
  const numbers = value.split(',')
  const [name, text = ''] = MagicManager.nameAndValue(magic, numbers.length > 1 ? numbers : value)
  return [name, text]
}
