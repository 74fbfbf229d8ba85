import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import { UIPanel } from '../../ui/panels/UIPanel'
import { type SULTTYPE, suitOf } from './suits'

const SLOTS = 10
const GOLD = 'fbe047'
const RED = 'ff0202'

/** The window with the bonus for all slots that is active now, and the next one. */
export default class EquipSultPanel extends UIPanel {
  readonly txtTitle = this.label('txtTitle')
  readonly nodeCurrent = this.child('nodeCurrent')
  readonly nodeNext = this.child('nodeNext')
  readonly txtCurrent = this.rich('nodeCurrent/txtCurrent')
  readonly txtNext = this.rich('nodeNext/txtNext')

  override refresh(suit?: { type: SULTTYPE; weidu: number }): void {
    this.txtTitle.text = '套装属性'
    const { now, next } = suit ? suitOf(suit.type, suit.weidu) : { now: undefined, next: undefined }
    this.nodeCurrent.active = now !== undefined
    this.nodeNext.active = next !== undefined
    const write = (text: string) => HtmlUtils.setColor(text, COLOR_CONST.DEFAULT_MAIN)
    const level = (lv: number) => `<color=${GOLD}>全套${lv}级</color>`
    if (now) this.txtCurrent.text = write(`${level(now.lv)}<color=${GOLD}>(已激活)</color><br/>${now.tips}`)
    if (next)
      this.txtNext.text = write(
        `${level(next.lv)}<color=${RED}>(${next.count}/${SLOTS})  (未激活)</color><br/>${next.tips}`,
      )
  }
}
