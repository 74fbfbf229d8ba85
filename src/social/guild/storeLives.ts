import { DataManager } from '../../config/DataManager'
import { livesAt } from '../../cultivation/reincarnation/tracks'
import { getEquipConfigById } from '../../items/things/rows'

/** After how many rebirths a piece is worn. Where only a level is needed, those that a player can have at that level. */
export function livesFor(id: string): number {
  const { needZSLv, needLv = 0 } = getEquipConfigById(id) ?? {}
  if (needZSLv) return needZSLv
  // the last star leads nowhere
  const stars = DataManager.getDatas('ZhuanShengCfg')?.slice(0, -1) ?? []
  return livesAt(stars.filter(star => star.needLv <= needLv).length)
}
