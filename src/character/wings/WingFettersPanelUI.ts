import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { BondPage } from './BondPage'
import { wing } from './tracks'

/** The page of the bonds (羁绊) between wings. */
export default class WingFettersPanel extends BondPage {
  protected readonly track = wing

  protected askAwaken(bond: number, member: number): void {
    NetAPI.sendMsg(ProtoId.C_705, { bond, member })
  }
  protected askRaise(bond: number, member: number): void {
    NetAPI.sendMsg(ProtoId.C_704, { bond, member })
  }
}
