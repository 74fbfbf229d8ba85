import { need } from '../engine/needs'
import type { RedPointId } from '../hud/redpoints/RedPointId'

export const redPointManager = need('hud', {
  checkpetUpRed: (): void => {},
  checkpetSkinUpRed: (): void => {},
  checkTuJianJiHuoTab: (): void => {},
  checkTuJianQiangHuaTab: (): void => {},
  checkTuJianTiQuTab: (): void => {},
  checkXianShiJingXiRed: (): void => {},
  refreshHuoyuedu: (): void => {},
  /** Runs the rule of the dot, which tells its answer by `RED_POINT_CHANGE`. */
  checkRedPointById: (_id: RedPointId, _of?: { mainId: string }): void => {},
  /** The dots that tell of a feature, by its id (`sysRedDic`). */
  dotsOf: (_sysId: string): readonly RedPointId[] => [],
  /** Looks anew whether something in the bag deserves a dot. */
  checkBag: (): void => {},
  checkSMBaoJian: (): void => {},
  checkLieMingCanUpgrade: (): void => {},
  checkTovrelXingyunxingRed: (): void => {},
  checkShengShouCanLevelUp: (): void => {},
})
