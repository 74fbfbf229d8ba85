import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Track } from '../growth/Track'
import './tables'

/** The holy beasts (圣兽), whose steps cost taming points. */
export const holyBeast: Track<'ShengShouUpCfg'> = {
  system: 'so_shengshou',
  table: 'ShengShouUpCfg',
  ask: ProtoId.C_901,
  at: ATT.shengshouLv,
  points: { at: ATT.shengshouExp, name: '驯兽值' },
  reads: ({ needcount }) => ({ points: needcount }),
}

/** An item that gives taming points. */
interface Bead {
  points: number
  /** The price in charms for three times as many points. */
  price: number
}
/** The beads by their ids, read from the parameter "shengshouExpConsume": "id,points,price;id,points,price". */
export const beadsOf = (prices: string): ReadonlyMap<string, Bead> =>
  new Map(
    prices.split(';').map(bead => {
      const [id = '', points, price] = bead.split(',')
      return [id, { points: Number(points), price: Number(price) }]
    }),
  )
/** How many times as many points a paid bead gives. */
export const TRIPLE = 3
