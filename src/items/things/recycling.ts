import { ProtoId } from '../../../protocol/ids'
import { UserConst } from '../../config/UserConst'
import { NetAPI } from '../../core/net/NetAPI'
import { UserConfigManager } from '../../core/settings/UserConfigManager'
import { hbManager } from '../../needs/hbManager'
import { testBetterWearEquip } from '../offers/betterEquip'
import { getRealItems } from './queries'
import { getCfgById } from './rows'
import { getLeftBagNum, type Item } from './stock'

/** With more free slots nothing is recycled by itself. */
const FEW = 6
/** From this `typeMain` on, nothing is worn in place of something else. */
const NEVER_WORN = 20

/** Makes room in a bag that is nearly full, if the player wants that. */
export function checkRecycleEquip(): void {
  if (getLeftBagNum() > FEW || UserConfigManager.getConfigVal(UserConst.autoRecycle, 0) !== 1) return
  const kept = new Set<string>()
  const keepsRedPackets = UserConfigManager.getConfigVal(UserConst.prioritizeRecyclingHB, 0) === 1
  const isSpared = (item: Item): boolean => {
    if (!keepsRedPackets || kept.has(item.id) || !hbManager.isHBEquip(new Map([[item.id, item]])))
      return false
    kept.add(item.id)
    return true
  }
  const list = getRealItems()
    .filter(item => isSurplus(item) && !isSpared(item))
    .map(({ realId, currentIndexX, currentIndexY }) => ({
      ...{ intValue: currentIndexX, intValue2: currentIndexY },
      strValue: realId,
    }))
  if (list.length) NetAPI.sendMsg(ProtoId.C_555, { list })
}

function isSurplus(item: Item): boolean {
  const row = getCfgById(item.id)
  if (!row) return false
  const isOfUse = row.typeMain < NEVER_WORN && testBetterWearEquip(item) !== false
  return !isOfUse && UserConfigManager.checkNeedRecyle(row.itemId, false)[1]
}
