import type { Message } from '../../../protocol/codec'
import { ProtoId } from '../../../protocol/ids'
import { ActivityPage } from '../../activities/pages/ActivityPage'
import { CmdUtils } from '../../core/CmdUtils'
import { widget } from '../../engine/page/View'
import { SysOpenManager } from '../../hud/systems/SysOpenManager'
import ItemCell from '../../items/cells/ItemCell'
import { ListComp } from '../../ui/widgets/ListComp'

/** The envoy (天关使者), one of the two townspeople who let players into the tower. */
const ENVOY = 'm1011051'

/** The page of the activity during which the trial tower is cheaper, with its grand prizes and the way there. */
export default class YongChuangTianGuanView extends ActivityPage {
  static override readonly className: string = 'YongChuangTianGuanView'

  readonly prizes = this.part('prizes', ListComp<Message<'GrandPrizes'>['items'][number]>)
  readonly btn_go = this.button('btn_go', () => {
    if (SysOpenManager.instance.isOpenById('so_tianguan', { tellsWhy: true }))
      CmdUtils.doCmd(['flynpc', ENVOY])
  })

  override onLoad(): void {
    super.onLoad()
    this.prizes.renderCallback = (cell, _index, { id, count }) =>
      widget(cell, ItemCell).init({ id, count }, { showBinded: false })
  }
  /** There is nothing to claim: the request is for the grand prizes. */
  override requestRes(): void {
    this.request(ProtoId.C_121, undefined, reply => this.prizes.setData(reply.items))
  }
  protected drawRows(): void {}
}
