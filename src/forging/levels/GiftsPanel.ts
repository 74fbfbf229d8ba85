import { COLOR_CONST } from '../../config/enums'
import AttrTwoComp from '../../ui/costs/AttrTwoComp'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { Step } from './tracks'

/** The text about the share of base attributes, with "装备基础属性：5%" in place of "装备基础属性+5%". */
const shareText = (step: Step | undefined): string => step?.desc?.replace('+', '：') ?? ''

/** Shows what a slot gives at its level, and at the next one. */
export default class GiftsPanel extends ComponentBase {
  static override readonly className: string = 'GiftsPanel'

  readonly boxCurAttr = this.child('boxCurAttr')
  readonly boxNextAttr = this.child('boxNextAttr')
  readonly attrTow = this.part('attrTow', AttrTwoComp)

  override onLoad(): void {
    super.onLoad()
    // a page may have a heading of its own for the next level (`data-next`)
    const { next } = this.node.settings
    if (next) this.label('boxNextAttr').text = next
  }

  /** Without `now` the slot wasn't raised yet. Without `next` it has the highest level, which `maxIcon` shows. */
  show(now: Step | undefined, next: Step | undefined, maxIcon: string): void {
    this.boxCurAttr.active = now !== undefined
    this.boxNextAttr.active = next !== undefined
    // if both levels give the same attributes, their names are shown only once
    this.mark('same', now !== undefined && now.ids.join() === next?.ids.join())
    this.attrTow.initMaxImg(maxIcon)
    this.attrTow.init(now?.ids, now?.values ?? null, next?.ids, next?.values ?? null)
    this.attrTow.initDesc(shareText(now), shareText(next), COLOR_CONST.PINK)
  }
}
