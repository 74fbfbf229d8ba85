import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { BondPage } from './BondPage'
import { fabao } from './tracks'

/** Bonds of the fabao. */
export default class FabaoFettersPanel extends BondPage {
  protected readonly track = fabao

  protected askAwaken(intValue: number, intValue2: number): void {
    NetAPI.sendMsg(ProtoId.C_715, { intValue, intValue2 })
  }
  protected askRaise(intValue: number, intValue2: number): void {
    NetAPI.sendMsg(ProtoId.C_714, { intValue, intValue2 })
  }
}
