import { DataManager } from '../../config/DataManager'
import { rebirthsAt } from '../../cultivation/reincarnation/tracks'
import { getEquipConfigById } from '../../items/things/rows'

/** The number of rebirths that a piece of gear needs. If it only needs a level, the rebirths possible at that level. */
export function livesFor(id: string): number {
  const { needZSLv, needLv = 0 } = getEquipConfigById(id) ?? {}
  if (needZSLv) return needZSLv
  // the last star has no next step
  const stars = DataManager.getDatas('ZhuanShengCfg')?.slice(0, -1) ?? []
  return rebirthsAt(stars.filter(star => star.needLv <= needLv).length)
}
