import { DataManager } from '../../config/DataManager'

/** Whether there are rare bosses, which can be hidden separately. */
export const hasRareBosses = (): boolean =>
  DataManager.getDatas('MonsterCfg')?.some(({ quality = 0 }) => quality > 3) ?? false
