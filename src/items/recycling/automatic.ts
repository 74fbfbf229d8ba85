import { ProtoId } from '../../../protocol/ids'
import { UserConst } from '../../config/UserConst'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { getRealItems } from '../things/queries'
import { getLeftBagNum, type Item } from '../things/stock'
import { chooseDefaults } from './choices'
import { isSurplus } from './parting'

/** Gear is recycled automatically when no more slots than these are free. */
const FEW_SLOTS = 6

export function recycle(pieces: readonly Item[]): void {
  const list = pieces.map(({ realId, currentIndexX, currentIndexY }) => ({
    container: currentIndexX,
    slot: currentIndexY,
    realId,
  }))
  NetAPI.sendMsg(ProtoId.C_555, { list })
}

/** Recycles gear automatically if the bag is nearly full, and the player wants that. */
export function checkRecycleEquip(): void {
  if (getLeftBagNum() > FEW_SLOTS || UserConfigManager.getConfigVal(UserConst.autoRecycle, 0) !== 1) return
  // before the saved settings have arrived, the defaults would overwrite the player's own choices
  if (UserConfigManager.hasHangUpSettings) chooseDefaults()
  const surplus = getRealItems().filter(isSurplus)
  if (surplus.length) recycle(surplus)
}
