import { DataManager } from '../../../config/DataManager'
import { format } from '../../../config/Lang'
import { stageAndStar, starInStage } from '../stages'

/** The ids of the rankings, by what counts in them. */
export enum VIEW_TYPE {
  /** Wings (翅膀). */
  TYPE_CB = 'kf_cbpaihang',
  /** Dragon souls (龙魂). */
  TYPE_LH = 'kf_lhpaihang',
  /** The talisman (法宝). */
  TYPE_FB = 'yy_fbpaihang',
  /** Footprints (足迹). */
  TYPE_ZUJI = 'kf_zjpaihang',
  /** Treasure hunts (寻宝). */
  TYPE_XUNBAO = 'yy_xbpaihang',
  /** Purchases (购买). */
  TYPE_GOUMAI = 'kf_gmpaihang',
}

/** The stage and star of footprints. The values are [stage, all stars], or only the id of a row of `ZujiCfg`. */
function footprintStageAndStar(values: readonly number[]): number[] {
  const [first = 0, stars] = values
  if (stars !== undefined) return stageAndStar(stars)
  // the last digit of its `star` is the star within the stage
  const row = DataManager.getData('ZujiCfg', first)
  return row ? [row.level, (row.star ?? 0) % 10] : [1, 0]
}

/**
 * The text about a player's value, or about the minimum for a place. For wings and talismans there are two values: the
 * stage, and the number of all stars. The text has the stage and the stars within that stage.
 */
export function getPaihangTxt(contest: string, template: string, values: readonly number[]): string {
  const isStaged = contest === VIEW_TYPE.TYPE_CB || contest === VIEW_TYPE.TYPE_FB
  if (contest === VIEW_TYPE.TYPE_ZUJI) return format(template, ...footprintStageAndStar(values))
  if (!isStaged) return format(template, ...values)
  const [stage = 0, stars = 0] = values
  return format(template, stage, starInStage(stars))
}

/** The text for a player without any progress. */
export const textForNothing = (contest: string, template: string): string =>
  contest === VIEW_TYPE.TYPE_ZUJI ? '1阶0星' : getPaihangTxt(contest, template, [0, 0])
