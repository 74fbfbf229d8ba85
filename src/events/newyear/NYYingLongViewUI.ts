import { ActivityPage } from '../../activities/pages/ActivityPage'
import { Cell } from '../../activities/pages/RewardRow'
import { ActiveManager } from '../../activities/state/ActiveManager'
import { TimerComp } from '../../ui/widgets/TimerComp'
import { ActionType, DIR } from '../../world/figures/CritterConst'
import { DressUIComp } from '../../world/figures/DressUIComp'
import { goHunting } from './hunt'
import { HUNT } from './rules'

const BEAST = 602124

/** The beasts of the new year: when they come, what they have with them, and the way there. */
export default class NYYingLongView extends ActivityPage {
  readonly model = this.part('model', DressUIComp)
  readonly txtState = this.label('txtState')
  readonly txtCountDown = this.part('txtCountDown', TimerComp)
  readonly boxRewards = this.list('boxRewards', Cell)
  readonly btnGo = this.button('btnGo', goHunting)
  #end = -1

  override onLoad(): void {
    super.onLoad()
    this.model.changeRes(BEAST)
    this.model.play(ActionType.Stand, DIR.DIR_DOWN_RIGHT)
    this.model.node.scale = 1.7
  }
  /** Nothing is claimed here. */
  override requestRes(): void {}

  protected drawRows(): void {
    this.boxRewards.data = this.data?.showreward ?? []
  }
  /** They come and flee while one looks. */
  override update(): void {
    super.update()
    const hunt = ActiveManager.instance.getActive(HUNT.id)
    const end = hunt ? (hunt.endTime ?? 0) : 0
    if (end === this.#end) return
    this.#end = end
    this.txtState.text = end ? '活动剩余时间：' : '未刷新'
    this.txtCountDown.node.active = end > 0
    if (end) this.txtCountDown.countTo(end)
    this.btnGo.interactable = end > 0
  }
}
