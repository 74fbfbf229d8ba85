import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../growth/Track'
import './tables'

export const reincarnation: Track<'ZhuanShengCfg'> = {
  system: 'so_zhuansheng',
  table: 'ZhuanShengCfg',
  ask: ProtoId.C_301,
  at: ATT.zhuansheng_star,
}
/** Each ten stars are a life; the first begins with the first star. */
export const livesAt = (stars: number): number => (stars ? Math.floor(stars / 10) + 1 : 0)
