import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { SkinPage } from './SkinPage'
import { fabao, LookKind } from './tracks'

/** Skins of the fabao. */
export default class FabaoSkinPanel extends SkinPage {
  protected readonly track = fabao

  protected askSkin(id: number): void {
    NetAPI.sendMsg(ProtoId.C_713, { id })
  }
  protected askLook(look: number): void {
    NetAPI.sendMsg(ProtoId.C_712, { kind: LookKind.SKIN, look })
  }
  /** Wings would hide it half of the time. */
  protected lookOf(fabaoId: number) {
    return { fabaoId, wingId: 0 }
  }
}
