// The tracks of halo (光环) and footprints (足迹).
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../../cultivation/growth/Track'
import './tables'

export const haloTrack: Track<'GuangHuanCfg'> = {
  system: 'so_guanghuan',
  table: 'GuangHuanCfg',
  ask: ProtoId.C_350,
  at: ATT.net_guanghuan_lv_key,
}
export const footprintTrack: Track<'ZujiCfg'> = {
  system: 'so_zuji',
  table: 'ZujiCfg',
  ask: ProtoId.C_334,
  at: ATT.net_zuJiLevel,
}
