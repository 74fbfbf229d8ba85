import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../../cultivation/growth/Track'
import '../wardrobe/tables'

/** The crown (冠冕) above all titles. */
export const crown: Track<'LongMianCfg'> = {
  system: 'so_yichu',
  table: 'LongMianCfg',
  ask: ProtoId.C_727,
  at: ATT.longmian_lv,
}
/** The stars of the titles: each title is a branch. */
export const titleStars: Track<'TitleStarCfg'> = {
  system: 'so_yichu',
  table: 'TitleStarCfg',
  ask: ProtoId.C_728,
  at: { get: (self, id) => self.getTitle(id)?.star },
}
