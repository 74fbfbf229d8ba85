import { TimeDisplay } from '../../core/DateUtils'
import { ServerTimeUtils } from '../../core/ServerTimeUtils'
import { Row } from '../../engine/page/View'
import { ItemManager } from '../../items/things/ItemManager'
import { EffectUIComp } from '../../ui/widgets/EffectUIComp'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { fiveStars } from './stars'

/** A fashion or a title in the list. */
export interface Entry {
  name: string
  item: string | number
  /** The id of an effect that is shown in place of the item's picture. */
  effect?: number
  isWorn: boolean
  /** The place of a worn title, from 0. */
  place?: number | undefined
  isDue: boolean
  /** The stars; undefined if it has none or isn't owned. */
  star?: number | undefined
  /** When it expires, in ms since 1970: 0 or less for never, undefined if it isn't owned. */
  end: number | undefined
}

/** The effect that shows a model in full size: its id is that of the model, with a 9 in front. */
export const largeEffect = (model: number): number => Number(`9${model}`)

/** Colours of the status: not owned, expired, owned. */
const MISSING = '#5e5c5d'
const EXPIRED = '#ff0000'
const OWNED = '#00ff00'

export class WardrobeRow extends Row<Entry> {
  readonly imgHead = this.sprite('imgHead')
  readonly effect = this.part('imgHead/effect', EffectUIComp)
  readonly txtName = this.label('txtName')
  readonly txtStatus = this.label('txtStatus')
  readonly time = this.part('txtStatus', TimerComp)
  readonly starRow = this.child('starRow')
  readonly stars = Array.from({ length: 5 }, (_, i) => this.sprite(`starRow/star_${i}`))
  readonly tag = this.label('tag')

  override onLoad(): void {
    this.time.init({ text: '剩余{0}', endText: '未获得', display: TimeDisplay.Display_Max })
  }

  show({ name, item, effect = 0, isWorn, place, isDue, star, end }: Entry): void {
    this.txtName.text = name
    void this.imgHead.load(effect ? '' : ItemManager.getItemIcon(item))
    this.imgHead.gray = end === undefined
    if (effect) this.effect.play(effect)
    else this.effect.stopPlay()
    this.tag.node.active = isWorn
    this.tag.text = place === undefined ? '穿戴中' : `称号${'一二'[place] ?? ''}`
    this.mark('news', isDue)
    this.starRow.active = star !== undefined
    for (const [i, frame] of fiveStars(star ?? 0).entries()) {
      const icon = this.stars[i]
      if (icon) icon.frame = frame
    }
    this.#showEnd(end)
  }

  #showEnd(end: number | undefined): void {
    this.time.clear()
    const left = (end ?? 0) - ServerTimeUtils.getSvrTime()
    this.txtStatus.color = end && end > 0 && left <= 0 ? EXPIRED : OWNED
    if (end === undefined) this.txtStatus.color = MISSING
    if (end === undefined) this.txtStatus.text = '未获得'
    else if (end <= 0) this.txtStatus.text = '已激活'
    else if (left <= 0) this.txtStatus.text = '即将过期'
    else this.time.countDown(left)
  }
}
