import { ProtoId } from '../../../protocol/ids'
import { EventPage } from '../../activities/pages/EventPage'
import { Lang } from '../../config/Lang'
import { EventProxy } from '../../core/EventProxy'
import { NetAPI } from '../../core/net/NetAPI'
import { PANEL_ID } from '../../ui/panels/PANEL_ID'
import { LandRow } from './LandRow'

/** The page of the war for the four lands (领土争夺): its rules, its hours, and the owners. */
export default class LingtuzhengduoView extends EventPage {
  static override readonly className: string = 'LingtuzhengduoView'

  protected override readonly activityId = 'hd_ltzd'
  protected override readonly host = PANEL_ID.BayedatingPanel
  protected override readonly captions = ['基本规则', '战斗规则', '奖励规则']
  readonly lands = this.list('lands', LandRow)

  override onLoad(): void {
    super.onLoad()
    EventProxy.create(this.node).addEvent(ProtoId.S_129, (result, message) => {
      if (result === 0 && message) this.lands.data = message.list
    })
  }
  override draw(): void {
    super.draw()
    NetAPI.sendMsg(ProtoId.C_129)
  }

  protected override rules() {
    const { lingtu1, lingtu2, lingtu3 } = Lang.lingtu_sys_desc
    return [lingtu1, lingtu2, lingtu3]
  }
}
