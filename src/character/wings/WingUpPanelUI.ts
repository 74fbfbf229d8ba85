import { ProtoId } from '../../../protocol/ids'
import { upgradeCardType } from '../../config/enums'
import { NetAPI } from '../../core/net/NetAPI'
import { LadderPage } from './LadderPage'
import { LookKind, wing } from './tracks'

/** The page that raises the wings by stars and tiers. */
export default class WingUpPanel extends LadderPage {
  protected readonly track = wing
  protected readonly card = upgradeCardType.Wing

  protected sendStep(tier: number): void {
    NetAPI.sendMsg(ProtoId.C_701, { tier })
  }
  protected sendLook(look: number): void {
    NetAPI.sendMsg(ProtoId.C_702, { kind: LookKind.TIER, look })
  }
  protected lookOf(wingId: number) {
    return { wingId }
  }
}
