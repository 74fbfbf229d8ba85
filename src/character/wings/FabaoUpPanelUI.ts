import { ProtoId } from '../../../protocol/ids'
import { upgradeCardType } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { LadderPage } from './LadderPage'
import { fabao, LookKind } from './tracks'

/** The page that raises the fabao by stars and tiers. */
export default class FabaoUpPanel extends LadderPage {
  protected readonly track = fabao
  protected readonly card = upgradeCardType.FaBao

  protected sendStep(tier: number): void {
    NetAPI.sendMsg(ProtoId.C_711, { tier })
  }
  protected sendLook(look: number): void {
    NetAPI.sendMsg(ProtoId.C_712, { kind: LookKind.TIER, look })
  }
  /** The preview hides the wings, which would cover the fabao. */
  protected lookOf(fabaoId: number) {
    return { fabaoId, wingId: 0 }
  }
}
