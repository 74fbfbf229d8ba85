import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../growth/Track'
import './tables'

/** Reincarnation (转生): its levels are stars, which bring rebirths. */
export const reincarnation: Track<'ZhuanShengCfg'> = {
  system: 'so_zhuansheng',
  table: 'ZhuanShengCfg',
  ask: ProtoId.C_301,
  at: ATT.zhuansheng_star,
}
/** The number of rebirths: the first comes with the first star, then one with every ten stars. */
export const rebirthsAt = (stars: number): number => (stars ? Math.floor(stars / 10) + 1 : 0)

/** Inner power (内功). */
export const innerPower: Track<'NeiGongCfg'> = {
  system: 'so_neigong',
  table: 'NeiGongCfg',
  ask: ProtoId.C_333,
  at: ATT.net_neiGongLevel,
}

/** Cultivation (修炼). Its steps cost spirit (灵气), which the player gets for defeated monsters. */
export const cultivation: Track<'XiulianCfg'> = {
  system: 'so_xiulian',
  table: 'XiulianCfg',
  ask: ProtoId.C_332,
  at: ATT.attr_xiulian_lv,
  points: { at: ATT.attr_ling_count, name: '灵气' },
  reads: ({ needLq }) => ({ points: needLq }),
}

/** The spirit treasure (灵宝). */
export const spiritTreasure: Track<'LingBaoCfg'> = {
  system: 'so_lingbao',
  table: 'LingBaoCfg',
  ask: ProtoId.C_344,
  at: {
    get: self => self.lingBaoLv,
    set(self, stars) {
      self.lingBaoLv = stars
    },
  },
}
