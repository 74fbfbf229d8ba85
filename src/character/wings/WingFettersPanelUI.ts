import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { BondPage } from './BondPage'
import { wing } from './tracks'

/** Bonds of the wings. */
export default class WingFettersPanel extends BondPage {
  protected readonly track = wing

  protected askAwaken(intValue: number, intValue2: number): void {
    NetAPI.sendMsg(ProtoId.C_705, { intValue, intValue2 })
  }
  protected askRaise(intValue: number, intValue2: number): void {
    NetAPI.sendMsg(ProtoId.C_704, { intValue, intValue2 })
  }
}
