// What a townsperson offers whom the player has come to.
import { ProtoId } from '../../../protocol/ids'
import { DataManager } from '../../config/DataManager'
import { NetAPI } from '../../core/net/NetAPI'
import { sysOpenManager } from '../../needs/sysOpenManager'
import UIManager from '../../ui/panels/UIManager'
import type { NpcRow } from '../../world/tables'

/** Opens the windows that the server names. `extra`: the map that the player was on the way to. */
export function showNpcFun({ id }: NpcRow, extra: unknown = null): void {
  NetAPI.sendMsgCallBack(ProtoId.C_25, { strValue: id }, (reply, result) => {
    // the player may have turned to somebody else
    if (result !== 0 || reply?.id !== id) return
    for (const { strValue } of reply.list) {
      const [panel, parameter] = DataManager.getData('NpcFunCfg', strValue)?.openName ?? []
      if (!panel) continue
      if (!sysOpenManager.checkIsOpen(panel, parameter || null)) return
      UIManager.instance?.showPanel(panel, { par1: parameter, par2: id, par3: extra })
    }
  })
}
