import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../growth/Track'
import './tables'

/** A mirror that holds an old treasure. */
export const mirror: Track<'BaoJianUpCfg'> = {
  system: 'so_shenmobaojian',
  table: 'BaoJianUpCfg',
  ask: ProtoId.C_340,
  at: { get: (self, id) => self.baoJianInfos.find(one => one.id === id)?.lv },
}
