import { DataManager } from '../../config/DataManager'

/** Whether there are bosses above the usual ones, which can be hidden by themselves. */
export const hasRareBosses = (): boolean =>
  DataManager.getDatas('MonsterCfg')?.some(({ quality = 0 }) => quality > 3) ?? false
