import { COLOR_CONST } from '../../config/enums'
import { HtmlUtils } from '../../core/HtmlUtils'
import ItemCell from '../../items/cells/ItemCell'
import { ComponentBase } from '../../ui/panels/UIBase'
import type { SevenDayRewardRow } from '../checks/tables'

const { DEFAULT_MAIN, GREEN, RED } = COLOR_CONST

interface PrizeState {
  row: SevenDayRewardRow
  /** The number of goals in the list whose reward is claimed. */
  done: number
  isClaimed: boolean
  /** Claims the prize; absent after the seven days. */
  claim: (() => void) | undefined
}

/** The prize for a number of goals. */
export default class GoalPrize extends ComponentBase {
  static override readonly className: string = 'GoalPrize'

  readonly reward1 = this.part('reward1', ItemCell)
  readonly txt_title = this.label('txt_title')
  readonly txt_condtion = this.rich('txt_condtion')
  readonly btn = this.button('btn', () => this.#claim?.())
  readonly txt_ylq_normal = this.child('txt_ylq_normal')
  #claim: (() => void) | undefined

  show({ row, done, isClaimed, claim }: PrizeState): void {
    const { tssknum, itemCommon: [id, count] = ['', 0] } = row
    const isReached = done >= tssknum
    this.#claim = claim
    this.txt_title.text = `完成${tssknum}个目标`
    const doneText = HtmlUtils.setColor(done, isReached ? GREEN : RED)
    this.txt_condtion.text = HtmlUtils.setColor(`(${doneText}/${tssknum})`, DEFAULT_MAIN)
    this.reward1.init({ id, count }, { showBinded: false })
    this.txt_condtion.node.active = !isClaimed && !isReached
    this.btn.node.active = !isClaimed && isReached && claim !== undefined
    this.txt_ylq_normal.active = isClaimed
  }
}
