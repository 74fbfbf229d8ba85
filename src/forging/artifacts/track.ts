import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../../cultivation/growth/Track'
import './tables'

/** Each artifact by its type. */
export const artifactStars: Track<'XianQiLevelCfg'> = {
  system: 'so_xianqi',
  table: 'XianQiLevelCfg',
  ask: ProtoId.C_320,
  at: { get: ({ xianQiData }, type) => xianQiData.find(one => one.type === Number(type))?.level },
}
