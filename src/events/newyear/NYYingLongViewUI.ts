import { ActivityPage } from '../../activities/pages/ActivityPage'
import { RewardCell } from '../../activities/pages/RewardRow'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { ActionType, DIR } from '../../world/figures/CritterConst'
import { DressUIComp } from '../../world/figures/DressUIComp'
import { goHunting } from './goToBeasts'
import { BEAST_HUNT } from './rules'

/** The model of the beasts, and its scale on the page. */
const BEAST_MODEL = 602124
const BEAST_SCALE = 1.7

/** The page of the beasts of the new year (年兽来袭): their time, their drops, and a button that leads to them. */
export default class NYYingLongView extends ActivityPage {
  readonly model = this.part('model', DressUIComp)
  readonly txtState = this.label('txtState')
  readonly txtCountDown = this.part('txtCountDown', TimerComp)
  readonly boxRewards = this.list('boxRewards', RewardCell)
  readonly btnGo = this.button('btnGo', goHunting)
  /** When the beasts disappear; 0 while they aren't there, and -1 before the first look. */
  #end = -1

  override onLoad(): void {
    super.onLoad()
    this.model.changeRes(BEAST_MODEL)
    this.model.play(ActionType.Stand, DIR.DIR_DOWN_RIGHT)
    this.model.node.scale = BEAST_SCALE
  }
  /** There are no rewards to claim. */
  override requestRes(): void {}

  protected drawRows(): void {
    this.boxRewards.data = this.data?.showreward ?? []
  }
  /** Updates the page when the beasts appear or disappear. */
  override update(): void {
    super.update()
    const hunt = ActiveManager.instance.getActive(BEAST_HUNT.id)
    const end = hunt ? (hunt.endTime ?? 0) : 0
    if (end === this.#end) return
    this.#end = end
    this.txtState.text = end ? '活动剩余时间：' : '未刷新'
    this.txtCountDown.node.active = end > 0
    if (end) this.txtCountDown.countTo(end)
    this.btnGo.interactable = end > 0
  }
}
