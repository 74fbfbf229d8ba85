import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../../cultivation/growth/Track'
import './tables'

/** Each fashion by its id. */
export const fashionStars: Track<'FashionStarCfg'> = {
  system: 'so_yichu',
  table: 'FashionStarCfg',
  ask: ProtoId.C_757,
  at: { get: (self, id) => self.getFashion(id)?.fashion_star },
}
