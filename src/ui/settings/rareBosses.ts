import { DataManager } from '../../config/DataManager'

/** The `quality` of ordinary bosses. Rare ones have a higher one. */
const BOSS = 3

/** Whether there are rare bosses, which can be hidden separately. */
export const hasRareBosses = (): boolean =>
  DataManager.getDatas('MonsterCfg')?.some(({ quality = 0 }) => quality > BOSS) ?? false
