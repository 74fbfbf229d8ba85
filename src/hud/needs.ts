// What the main screen asks of what will stand beside it, and of the rooms above. Each slot bears the name of the class
// that it stands for, each call the name of its operation.
import { need } from '../engine/needs'
import type { RedPointId } from './RedPointId'

// ---- in this room ----

export const redPointManager = need('hud', {
  /** Runs the rule of the dot, which tells its answer by `RED_POINT_CHANGE`. */
  checkRedPointById: (_id: RedPointId, _of?: { mainId: string }): void => {},
  /** The dots that tell of a feature, by its id (`sysRedDic`). */
  dotsOf: (_sysId: string): readonly RedPointId[] => [],
})
export const tishengManager = need('hud', {
  /** The features in which the player can raise something now. */
  hints: (): readonly string[] => [],
})

// ---- above ----

export const hbManager = need('forging', {
  /** A piece in the bag can be handed in for a red packet. */
  checkDanJianRed: (): boolean => false,
})

export interface RankedFight {
  redScore: number
  blueScore: number
  /** When it ends, by the server's clock in ms. */
  time: number
}
export const battleManager = need('pvp', {
  /** The latest score; nothing before the first. */
  mapRankData: (): RankedFight | undefined => undefined,
})
