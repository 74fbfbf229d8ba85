import { ATT } from '../../config/ATT'
import { POP_CHECK_CONST } from '../../config/enums'
import { Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { grouped } from '../../core/rowQueries'
import { Row } from '../../engine/page/View'
import ItemCell from '../../items/cells/ItemCell'
import { testBetterWearEquip } from '../../items/offers/betterEquip'
import { getItemColor } from '../../items/things/names'
import { getEquipConfigById, getItemName } from '../../items/things/rows'
import type { Item } from '../../items/things/stock'
import { MsgManager } from '../../ui/notices/MsgManager'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { UIBase } from '../../ui/panels/UIBase'
import UIManager from '../../ui/panels/UIManager'
import { PopManager } from '../../ui/questions/PopManager'
import { KeptOrder } from '../../ui/widgets/KeptOrder'
import { claim } from './claims'
import { HBManager } from './HBManager'
import { isDue, offersOf, State, stateOf, stockOf, timesClaimed } from './offers'
import { Kind } from './rules'
import type { Offer } from './tables'
import { inYuan } from './texts'

interface Band {
  name: string
  offers: Offer[]
}

class BandRow extends Row<Band> {
  readonly txt = this.label('txt')

  show({ name, offers }: Band): void {
    this.txt.text = name
    this.mark('news', offers.some(isDue))
  }
}

class OfferRow extends Row<Offer> {
  readonly cell = this.part('ItemCell', ItemCell)
  readonly name = this.label('name')
  readonly rmb = this.digits('rmb')
  readonly count = this.label('count')
  readonly btn = this.button('buyBackBtn', () => press(this.data, this.#page))
  readonly txt = this.label('buyBackBtn/Label')
  readonly dot = this.child('buyBackBtn/dot')
  readonly received = this.child('received')
  readonly over = this.child('img_over')

  get #page(): PieceOffers | null {
    return this.node.parent?.parent?.getComponent(PieceOffers) ?? null
  }

  show(offer: Offer): void {
    const { equipId, showequipId = equipId, gold, star } = offer
    const [id = ''] = showequipId
    this.cell.init({ id }, { showCount: false, showBinded: false })
    this.name.text = getItemName(id) + (star ? `（${star}星）` : '')
    this.name.color = getItemColor(id)
    // the digits show "y" as 元
    this.rmb.text = `${(gold / 100).toFixed(1)}y`
    const state = stateOf(offer)
    this.count.text = `剩余${Math.max(0, stockOf(offer))}份`
    const isClaimable = state === State.CLAIMABLE || state === State.CLAIMABLE_AGAIN
    const mayPress = isClaimable || state === State.FOR_SALE
    this.btn.node.active = mayPress || state === State.NO_PIECE
    this.btn.interactable = mayPress
    this.txt.text = state === State.CLAIMABLE_AGAIN || state === State.FOR_SALE ? '再领一次' : '回收'
    this.dot.active = isClaimable
    this.received.active = state === State.CLAIMED
    this.over.active = state === State.GONE
  }
}

/** Lists the offers for single or divine pieces, in groups by level or land (`Band`). */
export default class PieceOffers extends UIBase {
  static override readonly className: string = 'PieceOffers'

  readonly leftList = this.list('leftList', BandRow)
  readonly rightList = this.list('rightList', OfferRow)
  /** Called after the list was drawn. */
  onDrawn: (() => void) | null = null
  kind = Kind.SINGLE
  /** Set while a claim is under way: the piece that leaves the bag is no reason to redraw the list. */
  isClaiming = false
  readonly #order = new KeptOrder()

  override onLoad(): void {
    super.onLoad()
    this.leftList.selectedCallBack = (_row, _index, _before, band) => {
      this.#order.reset()
      this.#showBand(band)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.REDDOT_HBR_CHANGE, () => this.draw())
    // the right to claim twice makes more offers claimable
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_hongbao_double_status in changes) this.draw()
    })
    events.addEvent(EventType.ITEM_CHANGE, changes => {
      if (!changes || HBManager.isHBEquip(changes)) this.draw()
    })
  }

  /** Opens the first group with something to hand in. */
  open(kind: Kind): void {
    this.kind = kind
    this.isClaiming = false
    this.#order.reset()
    const bands = [...grouped(offersOf(kind), ({ type1 }) => type1)].sort(([a], [b]) => a - b)
    this.leftList.data = bands.map(([band, offers]) => ({ name: nameOf(band, offers), offers }))
    // the choice is hidden when there is only one group
    this.leftList.node.active = bands.length > 1
    const due = this.leftList.data.findIndex(({ offers }) => offers.some(isDue))
    this.leftList.select(Math.max(0, due))
  }

  override draw(): void {
    if (this.isClaiming || !this.node.running) return
    this.leftList.updateAll()
    this.#showBand(this.leftList.selected)
  }
  #showBand(band: Band | undefined): void {
    const positions = new Map(
      band?.offers.map(offer => [offer, this.#order.positionOf(offer.id, rankOf(offer))]),
    )
    const positionOf = (offer: Offer) => positions.get(offer) ?? 0
    this.rightList.data = [...(band?.offers ?? [])].sort(
      (a, b) => positionOf(a) - positionOf(b) || a.index - b.index,
    )
    this.onDrawn?.()
  }
}

/** The order of the list: offers that the player can claim come first, and claimed ones last. */
enum Rank {
  CLAIMABLE,
  CLAIMABLE_AGAIN,
  OPEN,
  CLAIMED,
  /** Claimed, but the player could buy the right to claim it again. */
  FOR_SALE,
}
function rankOf(offer: Offer): Rank {
  const state = stateOf(offer)
  if (state === State.CLAIMABLE) return Rank.CLAIMABLE
  if (state === State.CLAIMABLE_AGAIN) return Rank.CLAIMABLE_AGAIN
  if (state === State.FOR_SALE) return Rank.FOR_SALE
  // the state doesn't tell: a claimed offer is GONE, too, once the server has no red packets left for it
  return timesClaimed(offer) >= offer.selfcount ? Rank.CLAIMED : Rank.OPEN
}

/** The numbers of the lands, whose divine pieces are a group each. */
const continents = ['一', '二', '三', '四', '五', '六']
/** The name of a group: the land of its divine pieces, or the levels of other gear. */
function nameOf(band: number, offers: readonly Offer[]): string {
  if (offers[0]?.type === Kind.DIVINE) return `第${continents[band - 1]}大陆装备`
  const gear = offers.flatMap(({ equipId }) => getEquipConfigById(equipId[0] ?? '') ?? [])
  const rebirths = gear.map(({ needZSLv = 0 }) => needZSLv)
  const isReborn = Math.max(...rebirths) > 0
  const levels = isReborn ? rebirths : gear.map(({ needLv = 1 }) => needLv)
  return `${Math.min(...levels)}-${Math.max(...levels)}${isReborn ? '转' : '级'}装备`
}

/** The player's level from which on a question leads him to buy the right to claim twice. */
const OFFER_FROM = 150
/** The index of the page that sells it. */
const DOUBLE_PAGE = 5

function press(offer: Offer, page: PieceOffers | null): void {
  if (stateOf(offer) === State.FOR_SALE) {
    offerDouble()
    return
  }
  const send = () => {
    if (page) page.isClaiming = true
    claim(offer, () => {
      if (page) page.isClaiming = false
    })
  }
  if (!takesBetter(offer)) send()
  else PopManager.openPop(Lang.hongbao_desc1, send, { check: POP_CHECK_CONST.HB_RECYCLE })
}

/**
 * Whether the offer takes a piece that is better than the worn one, or that the player can't wear yet. A second claim
 * takes no piece.
 */
export function takesBetter(offer: Offer): boolean {
  const [id = ''] = offer.equipId
  // the stars make a divine piece better, so that its id isn't enough
  const piece = offer.star ? ({ ...getEquipConfigById(id), id, star: offer.star } as unknown as Item) : id
  return !timesClaimed(offer) && testBetterWearEquip(piece) !== false
}

function offerDouble(): void {
  if (GameAPI.me.level < OFFER_FROM) {
    MsgManager.showErrorText('激活双倍回收即可再领一次全部单件回收')
    return
  }
  const text = `激活双倍回收可再领一次回收红包，最多可领${inYuan(HBManager.DJHBAllCount)}充值红包`
  PopManager.openPop(text, () => UIManager.instance?.showPanel(PANEL_ID.HBRecyclePanel, DOUBLE_PAGE), {
    okStr: '激活',
  })
}
