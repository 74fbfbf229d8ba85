import { ProtoId } from '../../../protocol/ids'
import { upgradeCardType } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { LadderPage } from './LadderPage'
import { fabao, LookKind } from './tracks'

/** Stars and tiers of the fabao. */
export default class FabaoUpPanel extends LadderPage {
  protected readonly track = fabao
  protected readonly card = upgradeCardType.FaBao

  protected sendStep(tier: number): void {
    NetAPI.sendMsg(ProtoId.C_711, { tier })
  }
  protected sendLook(look: number): void {
    NetAPI.sendMsg(ProtoId.C_712, { kind: LookKind.TIER, look })
  }
  /** Wings would hide it half of the time. */
  protected lookOf(fabaoId: number) {
    return { fabaoId, wingId: 0 }
  }
}
