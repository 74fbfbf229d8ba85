import { HtmlUtils } from '../../core/HtmlUtils'
import { Row } from '../../engine/page/View'
import { UIBase } from '../../ui/panels/UIBase'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { TextScaleComp } from '../../ui/widgets/TextScaleComp'
import ItemCell from '../cells/ItemCell'
import { showSuitInfo } from '../sets/suitText'
import type { ItemRow } from '../tables'
import { getItemColor } from '../things/names'
import { getItemName, isEquipment, itemRow } from '../things/rows'
import { isForJob } from '../things/rules'
import type { ShownItem } from '../things/stock'
import { END } from '../worn/attributes'
import { type Change, changesBy } from '../worn/comparison'
import type { MainLine } from '../worn/mainAttributes'
import { type Piece, pieceOf } from '../worn/piece'
import { type EquipText, equipText } from './equipText'
import { dominionLevel, isWorn, itemRequirement, jobText, nameOf, requirement, typeOf } from './header'
import type { Entry } from './specialPieces'
import { showQuality } from './ThingTips'

class MainRow extends Row<MainLine> {
  readonly txtAtt1 = this.label('txtAtt1')
  readonly txtAtt2 = this.label('txtAtt2')

  show({ text, enchanted }: MainLine): void {
    this.txtAtt1.text = text
    this.txtAtt2.text = enchanted
  }
}

class ChangeRow extends Row<Change> {
  readonly name = this.label('name')
  readonly amount = this.label('amount')

  show({ name, amount, isGain }: Change): void {
    this.name.text = name
    this.amount.text = amount
    this.mark('loss', !isGain)
  }
}

class EntryRow extends Row<Entry> {
  readonly txtAtt = this.label('txtAtt')
  readonly effect = this.part('effect', EffectUIComp)

  show({ text, color, effect }: Entry): void {
    this.txtAtt.text = text
    this.txtAtt.color = color
    this.effect.node.active = effect > 0
    if (!effect) return
    this.effect.effectId = effect
    this.effect.startPlay(FOREVER)
  }
}

/** For an effect: it is repeated until it is stopped. */
const FOREVER = -1

const NOTHING: EquipText = { enchanted: '', stars: '', main: [], content: '', entries: [], content2: '' }

/**
 * One piece of equipment, from its name to its origin, with its set beside it. `EquipTips` shows up to three of these.
 */
export default class EquipTipsBody2 extends UIBase {
  static override readonly className: string = 'EquipTipsBody2'

  readonly boxContent = this.child('boxContent')
  readonly itemNode = this.part('boxContent/topNode/itemNode', ItemCell)
  readonly txtName = this.label('boxContent/topNode/txtName')
  readonly txtType = this.label('boxContent/topNode/txtType')
  readonly txtJob = this.label('boxContent/topNode/txtJob')
  readonly lbLv = this.label('boxContent/topNode/lbLv')
  readonly txtLv = this.label('boxContent/topNode/txtLv')
  readonly imgStatus = this.label('boxContent/topNode/imgStatus')
  /** The dominion level (主宰). The stars of divine pieces are in `txt_star`. */
  readonly boxStar = this.child('boxContent/topNode/boxStar')
  readonly txt_Lv = this.label('boxContent/topNode/boxStar/txt_Lv')
  readonly scrollView = this.scroll('boxContent/scrollView')
  readonly nodeChanges = this.child('boxContent/nodeChanges')
  readonly changes = this.list('boxContent/nodeChanges/changes', ChangeRow)
  readonly txt_star = this.rich('boxContent/scrollView/txt_star')
  readonly baseAttTitleNode = this.child('boxContent/scrollView/baseAttTitleNode')
  readonly txt_lianhun = this.label('boxContent/scrollView/baseAttTitleNode/txt_lianhun')
  readonly baseAttNode = this.list('boxContent/scrollView/baseAttNode', MainRow)
  readonly txt_content = this.rich('boxContent/scrollView/txt_content')
  readonly itemSz = this.list('boxContent/scrollView/itemSz', EntryRow)
  readonly txt_content2 = this.rich('boxContent/scrollView/txt_content2')
  readonly boxSuit = this.child('boxSuit')
  readonly scrollTxt = this.scroll('boxSuit/scrollTxt')
  readonly txt_suit = this.part('boxSuit/scrollTxt/txt_suit', TextScaleComp)

  /** Whether the set is hidden. */
  isHideSuit = false
  /** Whether the tip says that this worn piece would be replaced: of two worn rings, for example, the weaker one. */
  isReplaced = false
  /** The worn piece that this one would replace: the tip shows the changes. */
  worn: ShownItem | null = null

  /** Hides the set: next to a second tip there is no room for it. */
  setSuitHide(isHidden: boolean): void {
    this.isHideSuit = isHidden
  }

  override updateByDataSource(): void {
    const item = this.dataSource as ShownItem | null
    if (item) this.refreshCurTips(item)
  }

  refreshCurTips(item: ShownItem): void {
    const piece = isEquipment(item.id) ? pieceOf(item) : undefined
    const row = itemRow(item.id)
    if (piece) this.#showPiece(piece)
    else if (row) this.#showItem(item, row)
    this.scrollView.scrollToTop()
    this.scrollTxt.scrollToTop()
  }

  #showPiece(piece: Piece): void {
    const { item, row } = piece
    this.initTopInfo(item, row.quality, nameOf(piece), typeOf(piece), jobText(piece), requirement(piece))
    this.imgStatus.node.active = isWorn(piece)
    this.imgStatus.text = this.isReplaced ? '将换下' : '已穿戴'
    this.itemNode.showBetterIcon(!isWorn(piece) && !piece.isOther)
    const level = dominionLevel(piece)
    this.boxStar.active = level > 0
    this.txt_Lv.text = level
    this.#showText(equipText(piece))
    const worn = this.worn && isForJob(row) && pieceOf(this.worn)
    this.#showChanges(worn ? changesBy(piece, worn) : [])
    const suit = this.isHideSuit ? '' : showSuitInfo(piece)
    this.txt_suit.string = suit
    this.boxSuit.active = suit !== ''
  }

  /** Shows an item that isn't equipment in this tip. */
  #showItem(item: ShownItem, row: ItemRow): void {
    const forEveryJob = { value: '通用', color: '' }
    this.initTopInfo(item, row.quality, getItemName(item.id), '道具', forEveryJob, itemRequirement(row))
    this.imgStatus.node.active = this.boxStar.active = this.boxSuit.active = false
    this.#showChanges([])
    const texts = [row.desc, row.desc2].flatMap(text => (text ? text + END : []))
    this.#showText({ ...NOTHING, content: texts.join('') + (row.getWay ?? '') })
  }

  initTopInfo(
    item: ShownItem,
    quality: number,
    name: string,
    type: string,
    job: { value: string; color: string },
    { label, value, color }: { label: string; value: string; color: string },
  ): void {
    showQuality(this.boxContent, quality)
    // for a piece that nobody has, the cell shows only what its row says
    const shown = item.realId ? item : { id: item.id, count: 1 }
    this.itemNode.init(shown, { showCount: false, isAuto: false, showBinded: false, doubleAble: false })
    this.txtName.text = name
    this.txtName.color = getItemColor(item.id)
    this.txtType.text = type
    this.txtJob.text = job.value
    this.txtJob.color = job.color
    this.lbLv.text = label
    this.txtLv.text = value
    this.txtLv.color = color
  }

  #showChanges(changes: Change[]): void {
    this.nodeChanges.active = changes.length > 0
    this.changes.data = changes
  }

  /** Shows the texts. Empty parts take no room. */
  #showText({ enchanted, stars, main, content, entries, content2 }: EquipText): void {
    this.txt_star.text = stars
    this.txt_star.node.active = stars !== ''
    this.txt_lianhun.text = enchanted
    this.baseAttTitleNode.active = this.baseAttNode.node.active = main.length > 0
    this.baseAttNode.data = main
    this.txt_content.text = HtmlUtils.setHtmlTextColor(content)
    this.itemSz.data = entries
    this.itemSz.node.active = entries.length > 0
    this.txt_content2.text = HtmlUtils.setHtmlTextColor(content2)
    this.txt_content2.node.active = content2 !== ''
  }
}
