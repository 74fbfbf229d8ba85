import { ProtoId } from '../../../protocol/ids'
import { NetAPI } from '../../core/net/NetAPI'
import { SkinPage } from './SkinPage'
import { LookKind, wing } from './tracks'

/** The page of the wings' skins (幻化). */
export default class WingSkinPanel extends SkinPage {
  protected readonly track = wing

  protected askUnlock(id: number): void {
    NetAPI.sendMsg(ProtoId.C_703, { id })
  }
  protected askWear(look: number): void {
    NetAPI.sendMsg(ProtoId.C_702, { kind: LookKind.SKIN, look })
  }
  protected lookOf(wingId: number) {
    return { wingId }
  }
}
