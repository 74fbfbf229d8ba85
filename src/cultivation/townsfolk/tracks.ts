// Three tracks that people in the city raise. The ids of two systems are misleading, but fixed: `so_chuansong` is the
// primal spirit, and `so_xuanbing` the battle shield.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Gains, Track } from '../growth/Track'
import './tables'

/** The main and further attributes of a piece of gear. */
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

/** The primal spirit (元神), which gains one ring after the other. */
export const primalSpirit: Track<'YuanShenCfg'> = {
  system: 'so_chuansong',
  table: 'YuanShenCfg',
  ask: ProtoId.C_305,
  at: ATT.net_yuanshen_lv,
  paysAhead: true,
  reads: ({ equip }, tables) => ({ gives: gainsOf(tables('EquipCfg', equip)) }),
}

/** Divine might (神威), which gives the player a title over his head. */
export const divineMight: Track<'ShenweiCfg'> = {
  system: 'so_fenghao',
  table: 'ShenweiCfg',
  ask: ProtoId.C_304,
  at: ATT.net_fenghao_lv,
}

/** The battle shield (战盾). */
export const battleShield: Track<'ZhanDunCfg'> = {
  system: 'so_xuanbing',
  table: 'ZhanDunCfg',
  ask: ProtoId.C_317,
  at: ATT.net_zhandun_lv,
}
