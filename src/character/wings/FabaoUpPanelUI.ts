import { ProtoId } from '../../../protocol/ids'
import { upgradeCardType } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { LadderPage } from './LadderPage'
import { fabao, LookKind } from './tracks'

/** Stars and tiers of the fabao. */
export default class FabaoUpPanel extends LadderPage {
  protected readonly track = fabao
  protected readonly card = upgradeCardType.FaBao

  protected sendStep(intValue: number): void {
    NetAPI.sendMsg(ProtoId.C_711, { intValue })
  }
  protected sendLook(intValue2: number): void {
    NetAPI.sendMsg(ProtoId.C_712, { intValue: LookKind.TIER, intValue2 })
  }
  /** Wings would hide it half of the time. */
  protected lookOf(fabaoId: number) {
    return { fabaoId, wingId: 0 }
  }
}
