// Constellations, who shine one after the other.
import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../growth/Track'
import './tables'

export const constellations: Track<'XingXiuUpLvCfg'> = {
  system: 'so_xingxiu',
  table: 'XingXiuUpLvCfg',
  ask: ProtoId.C_891,
  at: {
    get: (self, branch) => self.xingXiuData[Number(branch)],
    set(self, stars, one) {
      self.xingXiuData[Number(one)] = stars
    },
  },
  points: { at: ATT.att_xingxiu_exp, name: '星能' },
  key: (stars, one) => `${one}${String(stars).padStart(2, '0')}`,
  reads: ({ starValue }) => ({ points: starValue }),
}

/** "261211,5;50": five of the thing 261211 for 50 energy. */
export function exchangeOf(terms: string): { id: string; count: number; energy: number } {
  const [id = '', count, energy] = terms.split(/[,;]/)
  return { id, count: Number(count), energy: Number(energy) }
}
