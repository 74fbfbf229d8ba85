import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { SkinPage } from './SkinPage'
import { fabao, LookKind } from './tracks'

/** The page of the fabao's skins (幻化). */
export default class FabaoSkinPanel extends SkinPage {
  protected readonly track = fabao

  protected askUnlock(id: number): void {
    NetAPI.sendMsg(ProtoId.C_713, { id })
  }
  protected askWear(look: number): void {
    NetAPI.sendMsg(ProtoId.C_712, { kind: LookKind.SKIN, look })
  }
  /** The preview hides the wings, which would cover the fabao. */
  protected lookOf(fabaoId: number) {
    return { fabaoId, wingId: 0 }
  }
}
