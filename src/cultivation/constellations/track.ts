import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../growth/Track'
import './tables'

/** The constellations (星宿), raised one after the other. Each is a branch. */
export const constellations: Track<'XingXiuUpLvCfg'> = {
  system: 'so_xingxiu',
  table: 'XingXiuUpLvCfg',
  ask: ProtoId.C_891,
  at: {
    get: (self, branch) => self.xingXiuData[Number(branch)],
    set(self, stars, branch) {
      self.xingXiuData[Number(branch)] = stars
    },
  },
  points: { at: ATT.att_xingxiu_exp, name: '星能' },
  // the number of the constellation, and two digits for its stars
  key: (stars, branch) => `${branch}${String(stars).padStart(2, '0')}`,
  reads: ({ starValue }) => ({ points: starValue }),
}

/** Parses the terms of the exchange: "261211,5;50" is five of item 261211 for 50 energy. */
export function exchangeOf(terms: string): { id: string; count: number; energy: number } {
  const [id = '', count, energy] = terms.split(/[,;]/)
  return { id, count: Number(count), energy: Number(energy) }
}
