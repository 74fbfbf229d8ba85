import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../../cultivation/growth/Track'
import '../wardrobe/tables'

export const crown: Track<'LongMianCfg'> = {
  system: 'so_yichu',
  table: 'LongMianCfg',
  ask: ProtoId.C_727,
  at: ATT.longmian_lv,
}
/** Each title by its id. */
export const titleStars: Track<'TitleStarCfg'> = {
  system: 'so_yichu',
  table: 'TitleStarCfg',
  ask: ProtoId.C_728,
  at: { get: (self, id) => self.getTitle(id)?.star },
}
