import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { BondPage } from './BondPage'
import { fabao } from './tracks'

/** The page of the bonds (羁绊) between fabao. */
export default class FabaoFettersPanel extends BondPage {
  protected readonly track = fabao

  protected askAwaken(bond: number, member: number): void {
    NetAPI.sendMsg(ProtoId.C_715, { bond, member })
  }
  protected askRaise(bond: number, member: number): void {
    NetAPI.sendMsg(ProtoId.C_714, { bond, member })
  }
}
