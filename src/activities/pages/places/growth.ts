import { format } from '../../../config/Lang'
import { stageAndStar } from '../stages'

/** The races in which the first players to raise something to a target get rewards. */
export enum JINGJI_ACT_NAME {
  JINGJI_CHIBANG = 'kf_chibangjj',
  JINGJI_CHIBANG2 = 'yy_chibangjj2',
  JINGJI_FABAO = 'yy_fbjj',
  JINGJI_LONGHUN = 'kf_lhjj',
  JINGJI_ZHUANSHENG = 'kf_zsjj',
  JINGJI_ZUJI = 'kf_zjjj',
  JINGJI_ZUJI2 = 'yy_zujijj2',
}
const { JINGJI_CHIBANG, JINGJI_CHIBANG2, JINGJI_FABAO, JINGJI_ZUJI, JINGJI_ZUJI2 } = JINGJI_ACT_NAME
/** The races about things with stars, ten for each stage. */
const byStars: readonly string[] = [JINGJI_CHIBANG, JINGJI_CHIBANG2, JINGJI_FABAO]
const footprints: readonly string[] = [JINGJI_ZUJI, JINGJI_ZUJI2]

/**
 * The text about the target of a reward, or about the player's own progress (`isOwn`). Races about stars have two values:
 * the stage, and the number of all stars. For footprints there may be only that number.
 */
export function getSubActiviyDesc(
  contest: string,
  values: readonly (string | number)[],
  template: string,
  { isOwn = false } = {},
): string {
  const isFootprint = footprints.includes(contest)
  if (!isFootprint && !byStars.includes(contest)) return format(template, values[0] || 0)
  if (isOwn && !isFootprint && !Number(values[0])) return format(template, '0星')
  const [stage, star] = stageAndStar(Number(values[1] ?? (isFootprint ? values[0] : 0)))
  return isOwn ? format(template, `${stage}阶${star}星`) : format(template, stage, star)
}
