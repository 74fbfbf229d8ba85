import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../growth/Track'
import './tables'

/** The mirrors (神魔宝鉴): each is a branch with its own level. */
export const mirror: Track<'BaoJianUpCfg'> = {
  system: 'so_shenmobaojian',
  table: 'BaoJianUpCfg',
  ask: ProtoId.C_340,
  at: { get: (self, id) => self.baoJianInfos.find(info => info.id === id)?.lv },
}
