import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../growth/Track'
import './tables'

export const holyBeast: Track<'ShengShouUpCfg'> = {
  system: 'so_shengshou',
  table: 'ShengShouUpCfg',
  ask: ProtoId.C_901,
  at: ATT.shengshouLv,
  points: { at: ATT.shengshouExp, name: '驯兽值' },
  reads: ({ needcount }) => ({ points: needcount }),
}

interface Bead {
  points: number
  /** In lingfu, for three times as much. */
  price: number
}
/** What each bead is worth, by its id: `prices` is the parameter "shengshouExpConsume". */
export const beadsOf = (prices: string): ReadonlyMap<string, Bead> =>
  new Map(
    prices.split(';').map(one => {
      const [id = '', points, price] = one.split(',')
      return [id, { points: Number(points), price: Number(price) }]
    }),
  )
export const TRIPLE = 3
