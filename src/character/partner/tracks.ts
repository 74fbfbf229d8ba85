// The tracks of the partner (伙伴) and its skins.
import { ProtoId } from '../../../protocol/ids'
import type { Track } from '../../cultivation/growth/Track'
import { ACTIVATION_ITEM } from './partnerItem'
import './tables'

export const partnerLevels: Track<'HuoBanLevelCfg'> = {
  system: 'so_chongwu',
  table: 'HuoBanLevelCfg',
  ask: ProtoId.C_731,
  at: { get: self => self.partnerId },
  // the first level costs the item that brings the partner
  reads: ({ lv }) => (lv ? {} : { things: [[ACTIVATION_ITEM, 1]] }),
}
/** The partner's skins: each is a branch with its own level. */
export const partnerSkins: Track<'HuoBanSkinLevelCfg'> = {
  system: 'so_chongwu',
  table: 'HuoBanSkinLevelCfg',
  ask: ProtoId.C_732,
  at: { get: (self, id) => self.partnerSkinList.find(skin => skin.id === id)?.lv },
}
