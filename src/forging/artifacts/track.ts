import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../../cultivation/growth/Track'
import './tables'

/** The stars of the artifacts, which have a track each, named by the artifact's type. */
export const artifactStars: Track<'XianQiLevelCfg'> = {
  system: 'so_xianqi',
  table: 'XianQiLevelCfg',
  ask: ProtoId.C_320,
  at: { get: ({ xianQiData }, type) => xianQiData.find(artifact => artifact.type === Number(type))?.level },
}
