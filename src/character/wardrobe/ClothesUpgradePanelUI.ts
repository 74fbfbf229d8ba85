import { ProtoId } from '../../../protocol/ids'
import type { Row } from '../../config/tables'
import { EventProxy } from '../../core/EventProxy'
import { EventType } from '../../core/EventType'
import { GameAPI } from '../../core/GameAPI'
import { NetAPI } from '../../core/net/NetAPI'
import { STEP_FLASH } from '../../cultivation/growth/GrowthBox'
import AttrBaseComp from '../../ui/costs/AttrBaseComp'
import GoodsCostComp from '../../ui/costs/GoodsCostComp'
import { UIPanel } from '../../ui/panels/UIPanel'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { ItemPlace } from '../../ui/widgets/ItemPlace'
import { ClothesPressManager as wardrobe } from './ClothesPressManager'
import { allStars } from './stars'
import type { StarRow } from './tables'

/** The tab of the wardrobe with the titles. */
const TITLE = 2
/** How many icons there are: one for each number of stars, from 0 to 10. */
const STARS = 11
/** Above this number of stars the number is also written as text. */
const MAX_WITHOUT_TEXT = 10

interface Params {
  /** The row of the fashion or title. */
  data?: Row<'FashionCfg'> & Row<'TitleCfg'>
  /** The tab of the wardrobe that lists it. */
  type?: number
}

/** The window that raises the stars of a fashion or a title. */
export default class ClothesUpgradePanel extends UIPanel {
  readonly cell = this.part('cell', ItemPlace)
  readonly txtName = this.label('txtName')
  readonly stars = Array.from({ length: STARS }, (_, i) => this.sprite(`stars/star_${i}`))
  readonly txtLeft = this.label('txtLeft')
  readonly txtRight = this.label('txtRight')
  readonly left = this.part('left', AttrBaseComp)
  readonly right = this.part('right', AttrBaseComp)
  readonly imgMax = this.child('imgMax')
  readonly cost = this.part('cost', GoodsCostComp)
  readonly btnUp = this.button('btnUp', () => this.#raise())
  readonly upeffect = this.part('upeffect', EffectUIComp)
  data: Params['data']
  type = 0

  override onLoad(): void {
    super.onLoad()
    const events = EventProxy.create(this.node)
    for (const event of [
      EventType.ITEM_CHANGE,
      EventType.FASHION_STAR_CHANGE,
      EventType.TITLE_STAR_CHANGE,
    ] as const)
      events.addEvent(event, () => this.draw())
  }

  override refresh({ data, type = 0 }: Params = {}): void {
    this.data = data
    this.type = type
    super.refresh()
  }

  override draw(): void {
    if (!this.data) return
    const { id = '', itemid = '', showName, name } = this.data
    this.cell.init({ id: itemid }, { showCount: false })
    this.txtName.text = showName ?? name ?? ''
    const isTitle = this.type === TITLE
    const { me } = GameAPI
    const currentStar = (isTitle ? me.getTitle(id)?.star : me.getFashion(id)?.fashion_star) ?? 0
    const rowAt = (star: number) =>
      isTitle ? wardrobe.getTitleDataById(id, star) : wardrobe.getFashionDataById(id, star)
    this.#showStars(currentStar, isTitle ? wardrobe.getTitleMaxById(id) : wardrobe.getFashionMaxById(id))
    this.#showSteps(rowAt(currentStar), rowAt(currentStar + 1))
  }

  #showStars(star: number, top: number): void {
    const frames = allStars(star, top)
    for (const [i, icon] of this.stars.entries()) {
      icon.node.active = i < frames.length
      icon.frame = frames[i] ?? ''
    }
  }
  #showSteps(now: StarRow | undefined, next: StarRow | undefined): void {
    const heading = (text: string, row?: StarRow) =>
      row && row.star > MAX_WITHOUT_TEXT ? `${text}(${row.star}星)` : text
    this.txtLeft.text = heading('当前属性', now)
    this.txtRight.text = heading('下级属性', next)
    this.left.init(now?.magic, now?.magicPars)
    this.right.init(next?.magic, next?.magicPars)
    this.imgMax.active = !next
    this.cost.node.active = this.btnUp.node.active = next !== undefined
    this.cost.init(now?.needItem)
  }

  #raise(): void {
    const id = String(this.data?.id ?? '')
    const flash = () => this.isValid && this.upeffect.play(STEP_FLASH, { times: 1 })
    // the answer about a title also reaches the feature of the titles, which updates the player's record
    if (this.type === TITLE)
      NetAPI.sendMsgCallBack(ProtoId.C_728, { id }, (_reply, result) => result === 0 && flash())
    else
      NetAPI.sendMsgCallBack(ProtoId.C_757, { id }, (reply, result) => {
        if (result !== 0 || !reply) return
        flash()
        GameAPI.me.fashionStarChange(reply)
      })
  }
}
