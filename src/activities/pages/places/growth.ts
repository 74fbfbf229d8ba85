import { format } from '../../../config/Lang'
import { stageAndStar } from '../stages'

/** The races in which the first players to raise something to a target get rewards. */
export enum JINGJI_ACT_NAME {
  /** Wings (翅膀). */
  JINGJI_CHIBANG = 'kf_chibangjj',
  JINGJI_CHIBANG2 = 'yy_chibangjj2',
  /** The talisman (法宝). */
  JINGJI_FABAO = 'yy_fbjj',
  /** Dragon souls (龙魂). */
  JINGJI_LONGHUN = 'kf_lhjj',
  /** Reincarnation (转生). */
  JINGJI_ZHUANSHENG = 'kf_zsjj',
  /** Footprints (足迹). */
  JINGJI_ZUJI = 'kf_zjjj',
  JINGJI_ZUJI2 = 'yy_zujijj2',
}
const { JINGJI_CHIBANG, JINGJI_CHIBANG2, JINGJI_FABAO, JINGJI_ZUJI, JINGJI_ZUJI2 } = JINGJI_ACT_NAME
/**
 * The races about wings and talismans, whose values are the stage and the number of all stars. A player without wings
 * or a talisman has the stage 0.
 */
const stagedRaces: readonly string[] = [JINGJI_CHIBANG, JINGJI_CHIBANG2, JINGJI_FABAO]
/** The races about footprints, whose values may be only the number of all stars. */
const footprintRaces: readonly string[] = [JINGJI_ZUJI, JINGJI_ZUJI2]

/**
 * The text about the target of a reward, or about the player's own progress (`isOwn`). For a stage and its star, the
 * template of a target has two places, and that of the player's progress only one.
 */
export function getSubActiviyDesc(
  race: string,
  values: readonly (string | number)[],
  template: string,
  { isOwn = false } = {},
): string {
  const [first, second] = values
  const isFootprint = footprintRaces.includes(race)
  if (!isFootprint && !stagedRaces.includes(race)) return format(template, first || 0)
  if (isOwn && !isFootprint && !Number(first)) return format(template, '0星')
  const allStars = second ?? (isFootprint ? first : 0)
  const [stage, star] = stageAndStar(Number(allStars))
  return isOwn ? format(template, `${stage}阶${star}星`) : format(template, stage, star)
}
