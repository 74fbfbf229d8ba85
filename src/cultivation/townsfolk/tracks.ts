import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Gains, Track } from '../growth/Track'
import './tables'

/** What a piece of gear gives by itself. */
function gainsOf(piece: object | undefined): Gains {
  const columns = (piece ?? {}) as Record<string, string | undefined>
  const kinds = [
    ...Array.from({ length: 7 }, (_, i) => `mainAttr_${i}`),
    'otherAttr_0',
    'otherAttr_1',
    'otherAttr_2',
  ]
  const used = kinds.filter(kind => columns[kind])
  return [used.map(kind => columns[kind] ?? ''), used.map(kind => columns[`${kind}Pars`])]
}

export const primalSpirit: Track<'YuanShenCfg'> = {
  system: 'so_chuansong',
  table: 'YuanShenCfg',
  ask: ProtoId.C_305,
  at: ATT.net_yuanshen_lv,
  paysAhead: true,
  reads: ({ equip }, tables) => ({ gives: gainsOf(tables('EquipCfg', equip)) }),
}

/** What the city calls a player, which everybody sees over the head. */
export const divineMight: Track<'ShenweiCfg'> = {
  system: 'so_fenghao',
  table: 'ShenweiCfg',
  ask: ProtoId.C_304,
  at: ATT.net_fenghao_lv,
}

export const battleShield: Track<'ZhanDunCfg'> = {
  system: 'so_xuanbing',
  table: 'ZhanDunCfg',
  ask: ProtoId.C_317,
  at: ATT.net_zhandun_lv,
}
