import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../growth/Track'
import './tables'

/** The common heart of all spirits (器灵之心). */
export const heart: Track<'QiLingHeartCfg'> = {
  system: 'so_qiling',
  table: 'QiLingHeartCfg',
  ask: ProtoId.C_347,
  at: ATT.qiLinZhiXinLevel,
}
