import { DataManager } from '../../../config/DataManager'
import { format } from '../../../config/Lang'
import { stageAndStar, starInStage } from '../stages'

/** The rankings whose values have a text of their own. */
export enum VIEW_TYPE {
  TYPE_CB = 'kf_cbpaihang',
  TYPE_LH = 'kf_lhpaihang',
  TYPE_FB = 'yy_fbpaihang',
  TYPE_ZUJI = 'kf_zjpaihang',
  TYPE_XUNBAO = 'yy_xbpaihang',
  TYPE_GOUMAI = 'kf_gmpaihang',
}

/** The stage and star of footprints. The values are [stage, all stars], or the id of a row. */
function footprint(values: readonly number[]): number[] {
  const [first = 0, stars] = values
  if (stars !== undefined) return stageAndStar(stars)
  const row = DataManager.getData('ZujiCfg', first)
  return row ? [row.level, (row.star ?? 0) % 10] : [1, 0]
}

/**
 * The text about a player's value, or about the minimum for a place. Rankings about stars have two values: the stage, and
 * the number of all stars, of which the text only has those of the stage.
 */
export function getPaihangTxt(contest: string, template: string, values: readonly number[]): string {
  const isStaged = contest === VIEW_TYPE.TYPE_CB || contest === VIEW_TYPE.TYPE_FB
  if (contest === VIEW_TYPE.TYPE_ZUJI) return format(template, ...footprint(values))
  return format(
    template,
    ...(isStaged ? values.map((value, i) => (i === 1 ? starInStage(value) : value)) : values),
  )
}

/** The text for a player without any progress. */
export const textForNothing = (contest: string, template: string): string =>
  contest === VIEW_TYPE.TYPE_ZUJI ? '1阶0星' : getPaihangTxt(contest, template, [0, 0])
