import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../../cultivation/growth/Track'
import './tables'

/** The stars of the fashions: each fashion is a branch. */
export const fashionStars: Track<'FashionStarCfg'> = {
  system: 'so_yichu',
  table: 'FashionStarCfg',
  ask: ProtoId.C_757,
  at: { get: (self, id) => self.getFashion(id)?.fashion_star },
}
