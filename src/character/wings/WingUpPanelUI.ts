import { ProtoId } from '../../../protocol/ids'
import { upgradeCardType } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { LadderPage } from './LadderPage'
import { LookKind, wing } from './tracks'

/** Stars and tiers of the wings. */
export default class WingUpPanel extends LadderPage {
  protected readonly track = wing
  protected readonly card = upgradeCardType.Wing

  protected sendStep(intValue: number): void {
    NetAPI.sendMsg(ProtoId.C_701, { intValue })
  }
  protected sendLook(intValue2: number): void {
    NetAPI.sendMsg(ProtoId.C_702, { intValue: LookKind.TIER, intValue2 })
  }
  protected lookOf(wingId: number) {
    return { wingId }
  }
}
