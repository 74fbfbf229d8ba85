import { ProtoId } from '../../../protocol/ids'
import { UserConst } from '../../config/UserConst'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { getRealItems } from '../things/queries'
import { getLeftBagNum, type Item } from '../things/stock'
import { chooseUsual } from './choices'
import { isSurplus } from './parting'

/** The most free slots with which something is recycled by itself. */
const FEW = 6

export function recycle(pieces: readonly Item[]): void {
  const list = pieces.map(({ realId, currentIndexX, currentIndexY }) => ({
    container: currentIndexX,
    slot: currentIndexY,
    realId,
  }))
  NetAPI.sendMsg(ProtoId.C_555, { list })
}

/** Makes room in a bag that is nearly full, if the player wants that. */
export function checkRecycleEquip(): void {
  if (getLeftBagNum() > FEW || UserConfigManager.getConfigVal(UserConst.autoRecycle, 0) !== 1) return
  // before the server has told them, the player's own choices would be overlooked
  if (UserConfigManager.knowsHangUp) chooseUsual()
  const surplus = getRealItems().filter(isSurplus)
  if (surplus.length) recycle(surplus)
}
