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
/** What a bead is worth: `prices` is the parameter "shengshouExpConsume". */
export function beadOf(prices: string, id: string): Bead | undefined {
  const [, points, price] =
    prices
      .split(';')
      .map(one => one.split(','))
      .find(([item]) => item === id) ?? []
  return points && price ? { points: Number(points), price: Number(price) } : undefined
}
export const beadIds = (prices: string): string[] => prices.split(';').map(one => one.split(',')[0] ?? '')
export const TRIPLE = 3
