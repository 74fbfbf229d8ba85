import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { SkinPage } from './SkinPage'
import { fabao, LookKind } from './tracks'

/** Skins of the fabao. */
export default class FabaoSkinPanel extends SkinPage {
  protected readonly track = fabao

  protected askSkin(intValue: number): void {
    NetAPI.sendMsg(ProtoId.C_713, { intValue })
  }
  protected askLook(intValue2: number): void {
    NetAPI.sendMsg(ProtoId.C_712, { intValue: LookKind.SKIN, intValue2 })
  }
  /** Wings would hide it half of the time. */
  protected lookOf(fabaoId: number) {
    return { fabaoId, wingId: 0 }
  }
}
