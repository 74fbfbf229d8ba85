import { COLOR_CONST } from '../../config/enums'
import { DataAPI } from '../../core/DataAPI'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { HtmlUtils } from '../../core/HtmlUtils'
import { mark } from '../../engine/page/PageSkin'
import { Row } from '../../engine/page/View'
import { PfManger } from '../../platform/channel/PfManger'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import UIManager from '../../ui/panels/UIManager'
import { UIPanel } from '../../ui/panels/UIPanel'
import { TabComp } from '../../ui/widgets/TabComp'
import ItemCell from '../cells/ItemCell'
import { getItemColor } from '../things/names'
import { getItemName } from '../things/rows'
import {
  checkCollectQuality,
  checkCollectShengQiById,
  collect,
  collectedAttributes,
  countCollected,
  families,
  isCollected,
  type Suit,
  suitsOf,
} from './collecting'

const { DEFAULT_MAIN, GREEN, RED } = COLOR_CONST
/** The id of the text with the rules. */
const RULES = 33

/** Whether the suit has a red dot: a piece of it can be handed in. The Drovan edition only marks the pieces. */
const isDue = (suit: Suit): boolean => !PfManger.isDrovan && checkCollectQuality(suit)

class SuitRow extends Row<Suit> {
  readonly name = this.rich('name')

  show(suit: Suit): void {
    const count = countCollected(suit)
    const all = suit.needEquips.length
    const have = HtmlUtils.setColor(count, count === all ? GREEN : RED)
    this.name.text = HtmlUtils.setColor(`${suit.levelName}(${have}/${all})`, DEFAULT_MAIN)
    this.mark('news', isDue(suit))
  }
}

interface Piece {
  id: string
  suit: Suit
  /** The piece's position in the suit. */
  index: number
  /** Called when the piece has been handed in. */
  done(): void
}

class PieceRow extends Row<Piece> {
  readonly cell = this.part('cell', ItemCell)
  readonly name = this.label('name')
  readonly collected = this.child('collected')
  readonly btnActive = this.button('btnActive', () => {
    const { suit, index, done } = this.data
    collect(suit, index, done)
  })

  show({ id, suit, index }: Piece): void {
    this.cell.init({ id, count: 1 }, { showBinded: false, doubleAble: false })
    this.name.text = getItemName(id)
    this.name.color = getItemColor(id)
    const isHandedIn = isCollected(suit, index)
    const canCollect = checkCollectShengQiById(id, suit, index)
    this.collected.active = isHandedIn
    this.btnActive.node.active = !isHandedIn
    this.btnActive.interactable = canCollect
    this.mark('news', canCollect)
  }
}

/** The window of the collection (收藏), where special equipment is handed in for good. */
export default class CollectPanel extends UIPanel {
  readonly tab = this.part('tab', TabComp)
  readonly suits = this.list('suits', SuitRow)
  readonly pieces = this.list('pieces', PieceRow)
  /** What the collected pieces of the suit give. */
  readonly attrNow = this.part('attrNow', AttrBaseComp)
  /** What the whole suit gives besides. */
  readonly attrSuit = this.part('attrSuit', AttrBaseComp)
  readonly allCollected = this.child('allCollected')
  readonly btnRule = this.button('btnRule', () =>
    UIManager.instance?.showPanel(PANEL_ID.RulePop, { msg: DataAPI.getLang(RULES), title: '提示' }),
  )
  curTab = -1

  override onLoad(): void {
    super.onLoad()
    this.tab.onSelectCb = index => this.#showFamily(index)
    this.suits.selectedCallBack = (_row, _index, _before, suit) => this.#showSuit(suit)
    EventProxy.create(this.node).addEvent(EventType.ITEM_CHANGE, () => this.node.running && this.draw())
  }

  override refresh(params?: string | number | { tab?: string | number } | null): void {
    const tab = Number(typeof params === 'object' ? params?.tab : params) || 0
    if (tab === this.curTab) this.draw()
    else this.tab.open(tab)
  }

  #showFamily(index: number): void {
    if (index === this.curTab) return
    this.curTab = index
    this.suits.select(-1)
    this.draw()
  }

  override draw(): void {
    for (const [i, tab] of this.tab.node.children.entries())
      mark(tab, 'news', suitsOf(families[i] ?? families[0]).some(isDue))
    this.suits.data = suitsOf(families[this.curTab] ?? families[0])
    this.suits.restoreSelection()
  }

  #showSuit(suit: Suit | undefined): void {
    this.pieces.data = (suit?.needEquips ?? []).map((id, index) => ({
      id,
      index,
      suit: suit as Suit,
      done: () => this.draw(),
    }))
    this.allCollected.active = !!suit && countCollected(suit) === suit.needEquips.length
    const [ids, values] = suit ? collectedAttributes(suit) : []
    this.attrNow.init(ids, values)
    this.attrSuit.init(suit?.magic, suit?.magicPars)
  }
}
