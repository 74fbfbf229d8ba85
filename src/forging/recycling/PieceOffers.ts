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
import { Places } from '../../ui/widgets/Places'
import { claim } from './claims'
import { HBManager } from './HBManager'
import { isDue, offersOf, State, stateOf, stockOf, timesHad } from './offers'
import { Kind } from './rules'
import type { Offer } from './tables'
import { yuan } from './texts'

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
    this.rmb.text = `${(gold / 100).toFixed(1)}y`
    const state = stateOf(offer)
    this.count.text = `剩余${Math.max(0, stockOf(offer))}份`
    const isClaimable = state === State.DUE || state === State.TWICE
    const mayPress = isClaimable || state === State.FOR_SALE
    this.btn.node.active = mayPress || state === State.OPEN
    this.btn.interactable = mayPress
    this.txt.text = state === State.TWICE || state === State.FOR_SALE ? '再领一次' : '回收'
    this.dot.active = isClaimable
    this.received.active = state === State.HAD
    this.over.active = state === State.GONE
  }
}

/** Bands of gear, and what each piece of one brings. */
export default class PieceOffers extends UIBase {
  static override readonly className: string = 'PieceOffers'

  readonly leftList = this.list('leftList', BandRow)
  readonly rightList = this.list('rightList', OfferRow)
  /** Hears that something was drawn anew. */
  onDrawn: (() => void) | null = null
  kind = Kind.SINGLE
  /** A claim is on its way: what it takes out of the bag says nothing new. */
  isClaiming = false
  readonly #places = new Places()

  override onLoad(): void {
    super.onLoad()
    this.leftList.selectedCallBack = (_row, _index, _before, band) => {
      this.#places.begin()
      this.#showBand(band)
    }
    const events = EventProxy.create(this.node)
    events.addEvent(EventType.REDDOT_HBR_CHANGE, () => this.draw())
    // with the right to claim twice there is more to be had
    events.addEvent(EventType.ATTR_CHANGE, changes => {
      if (ATT.attr_hongbao_double_status in changes) this.draw()
    })
    events.addEvent(EventType.ITEM_CHANGE, changes => {
      if (!changes || HBManager.isHBEquip(changes)) this.draw()
    })
  }

  /** Begins with the first band that has something to hand in. */
  open(kind: Kind): void {
    this.kind = kind
    this.isClaiming = false
    this.#places.begin()
    const bands = [...grouped(offersOf(kind), ({ type1 }) => type1)].sort(([a], [b]) => a - b)
    this.leftList.data = bands.map(([band, offers]) => ({ name: nameOf(band, offers), offers }))
    // a single band needs no choice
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
    const places = new Map(band?.offers.map(offer => [offer, this.#places.of(offer.id, rankOf(offer))]))
    const place = (offer: Offer) => places.get(offer) ?? 0
    this.rightList.data = [...(band?.offers ?? [])].sort((a, b) => place(a) - place(b) || a.index - b.index)
    this.onDrawn?.()
  }
}

/** What can be done comes first, what is done last. */
function rankOf(offer: Offer): number {
  const state = stateOf(offer)
  if (state === State.DUE) return 0
  if (state === State.TWICE) return 1
  if (offer.type === Kind.SINGLE && state === State.FOR_SALE) return 4
  return timesHad(offer) >= offer.selfcount ? 3 : 2
}

const continents = ['一', '二', '三', '四', '五', '六']
/** By the levels at which its gear is worn. */
function nameOf(band: number, offers: readonly Offer[]): string {
  if (offers[0]?.type === Kind.DIVINE) return `第${continents[band - 1]}大陆装备`
  const gear = offers.flatMap(({ equipId }) => getEquipConfigById(equipId[0] ?? '') ?? [])
  const lives = gear.map(({ needZSLv = 0 }) => needZSLv)
  const isReborn = Math.max(...lives) > 0
  const levels = isReborn ? lives : gear.map(({ needLv = 1 }) => needLv)
  return `${Math.min(...levels)}-${Math.max(...levels)}${isReborn ? '转' : '级'}装备`
}

/** From this level on the player is led to the offer. */
const LED = 150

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

/** The piece that it costs is better than the worn one. */
export function takesBetter(offer: Offer): boolean {
  const [id = ''] = offer.equipId
  const piece = offer.star ? ({ ...getEquipConfigById(id), id, star: offer.star } as unknown as Item) : id
  return !timesHad(offer) && testBetterWearEquip(piece) !== false
}

function offerDouble(): void {
  if (GameAPI.me.level < LED) {
    MsgManager.showErrorText('激活双倍回收即可再领一次全部单件回收')
    return
  }
  const text = `激活双倍回收可再领一次回收红包，最多可领${yuan(HBManager.DJHBAllCount)}充值红包`
  PopManager.openPop(text, () => UIManager.instance?.showPanel(PANEL_ID.HBRecyclePanel, 5), { okStr: '激活' })
}
