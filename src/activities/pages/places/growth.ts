import { format } from '../../../config/Lang'
import { stageOf } from '../stages'

/** The contests in raising something, by what is raised. */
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
/** These grow by stars, ten to a stage. */
const byStars: readonly string[] = [JINGJI_CHIBANG, JINGJI_CHIBANG2, JINGJI_FABAO]
const footprints: readonly string[] = [JINGJI_ZUJI, JINGJI_ZUJI2]

/** What a reward asks for, or how far the player is (`isOwn`), in the words of the contest. */
export function getSubActiviyDesc(
  contest: string,
  values: readonly (string | number)[],
  template: string,
  { isOwn = false } = {},
): string {
  const isFootprint = footprints.includes(contest)
  if (!isFootprint && !byStars.includes(contest)) return format(template, values[0] || 0)
  if (isOwn && !isFootprint && !Number(values[0])) return format(template, '0星')
  const [stage, star] = stageOf(Number(values[1] ?? (isFootprint ? values[0] : 0)))
  return isOwn ? format(template, `${stage}阶${star}星`) : format(template, stage, star)
}
