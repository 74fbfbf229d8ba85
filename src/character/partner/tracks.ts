import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../../cultivation/growth/Track'
import { ACTIVATION_ITEM } from './partnerItem'
import './tables'

export const partnerLevels: Track<'HuoBanLevelCfg'> = {
  system: 'so_chongwu',
  table: 'HuoBanLevelCfg',
  ask: ProtoId.C_731,
  at: { get: self => self.partnerId },
  // it has to be called before it can grow
  reads: ({ lv }) => (lv ? {} : { things: [[ACTIVATION_ITEM, 1]] }),
}
/** Each of its looks by its id. */
export const partnerSkins: Track<'HuoBanSkinLevelCfg'> = {
  system: 'so_chongwu',
  table: 'HuoBanSkinLevelCfg',
  ask: ProtoId.C_732,
  at: { get: (self, id) => self.partnerSkinList.find(skin => skin.id === id)?.lv },
}
