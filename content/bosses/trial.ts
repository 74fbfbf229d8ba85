// The trial tower: eighteen floors, each held by monsters from the hunting grounds, as strong as the visitor.

import { grounds, type Placed } from '../grounds'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { charms } from '../progression'

export const TICKET = materialOf('so_tianguan')
/** While this runs, charms open more floors. */
export const trialDays = 'kf_yongchuangtianguan'
/** Minutes that finding a ticket takes. */
const SEARCH = 5
const CHEAPER = 0.75

/** What only the tower has. */
export const prizes = {
  rebirth: '310201',
  book: '310202',
  axe: '310203',
  soul: '310204',
} as const

type Treasure = readonly [item: string, count: number]
const treasures: readonly Treasure[] = [
  [ITEM.purse, 4],
  [materialOf('so_qianghua'), 3],
  [ITEM.insightPill, 2],
  [materialOf('so_chibang'), 3],
  [prizes.rebirth, 1],
  [materialOf('so_chongwu'), 3],
  [materialOf('so_baoshi'), 3],
  [ITEM.revivalPearl, 2],
  [materialOf('so_fabao'), 4],
  [prizes.book, 1],
  [materialOf('so_yichu'), 5],
  [ITEM.spiritPearl, 6],
  [ITEM.purse, 8],
  [materialOf('so_qianghua'), 6],
  [prizes.axe, 1],
  [materialOf('so_fabao'), 6],
  [ITEM.insightPill, 5],
  [prizes.soul, 1],
]

export interface Floor {
  /** From 1. */
  index: number
  map: string
  /** The ground whose landscape and people it has. */
  ground: Placed
  tickets: number
  charms: number
  /** The same while the activity runs. */
  cheaper: number
  treasure: Treasure
  isGrand: boolean
}

export const floors: readonly Floor[] = treasures.flatMap((treasure, i) => {
  const ground = grounds[i]
  if (!ground) return []
  const tickets = i < treasures.length / 2 ? 1 : 2
  const price = charms(SEARCH) * tickets
  return {
    index: i + 1,
    map: `m${31001 + i}`,
    ground,
    tickets,
    charms: price,
    cheaper: price * CHEAPER,
    treasure,
    isGrand: Object.values(prizes).some(prize => prize === treasure[0]),
  }
})

export const guardId = ({ map }: Floor): string => `${map.slice(1)}01`
export const keeperId = ({ map }: Floor): string => `${map.slice(1)}02`
