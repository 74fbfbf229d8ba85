import { COLOR_CONST } from '../../config/enums'
import AttrTwoComp from '../../ui/costs/AttrTwoComp'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { Step } from './tracks'

/** "生命+5" is told as "生命：5". */
const line = (step: Step | undefined): string => step?.desc?.replace('+', '：') ?? ''

/** What a slot gives at its level, and what it will at the next. */
export default class GiftsPanel extends ComponentBase {
  static override readonly className: string = 'GiftsPanel'

  readonly boxCurAttr = this.child('boxCurAttr')
  readonly boxNextAttr = this.child('boxNextAttr')
  readonly attrTow = this.part('attrTow', AttrTwoComp)

  override onLoad(): void {
    super.onLoad()
    const { next } = this.node.settings
    if (next) this.label('boxNextAttr').text = next
  }

  /** Nothing now: it wasn't raised yet. No next: the picture of the highest level stands there. */
  show(now: Step | undefined, next: Step | undefined, maxIcon: string): void {
    this.boxCurAttr.active = now !== undefined
    this.boxNextAttr.active = next !== undefined
    this.mark('same', now !== undefined && now.ids.join() === next?.ids.join())
    this.attrTow.initMaxImg(maxIcon)
    this.attrTow.init(now?.ids, now?.values ?? null, next?.ids, next?.values ?? null)
    this.attrTow.initDesc(line(now), line(next), COLOR_CONST.PINK)
  }
}
