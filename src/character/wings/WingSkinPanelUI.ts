import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { SkinPage } from './SkinPage'
import { LookKind, wing } from './tracks'

/** Skins of the wings. */
export default class WingSkinPanel extends SkinPage {
  protected readonly track = wing

  protected askSkin(intValue: number): void {
    NetAPI.sendMsg(ProtoId.C_703, { intValue })
  }
  protected askLook(intValue2: number): void {
    NetAPI.sendMsg(ProtoId.C_702, { intValue: LookKind.SKIN, intValue2 })
  }
  protected lookOf(wingId: number) {
    return { wingId }
  }
}
