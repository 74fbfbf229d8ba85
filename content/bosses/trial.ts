// The trial tower (天关): eighteen floors with monsters of the hunting grounds, which have the visitor's level.

import { grounds, type PlacedGround } from '../grounds'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { charms } from '../progression'

/** The item that players pay for a floor. */
export const TICKET = materialOf('so_tianguan')
/** The activity during which floors cost fewer charms. */
export const trialDays = 'kf_yongchuangtianguan'
/** Minutes of hunting that finding a ticket takes; they set the price in charms. */
const TICKET_MINUTES = 5
/** The part of the price that is left while the activity runs. */
const CHEAPER = 0.75

/** The grand prizes, which are found only here. */
export const prizes = {
  /** 高级转生材料 gives experience. */
  rebirth: '310201',
  /** 高级技能书 is a choice of skill books. */
  book: '310202',
  /** 盘古斧 gives coins. */
  axe: '310203',
  /** 首饰魂石 is a choice of materials. */
  soul: '310204',
} as const

/** The treasures of the floors, from the lowest up. */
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
  /** The number of the floor, from 1. */
  index: number
  map: string
  /** The hunting ground whose landscape and monsters it has. */
  ground: PlacedGround
  tickets: number
  /** The price in charms, for players without tickets. */
  charms: number
  /** The price in charms while the activity runs. */
  cheaper: number
  treasure: Treasure
  /** The treasure is one of `prizes`. */
  isGrand: boolean
}

/** The floors from the lowest up. */
export const floors: readonly Floor[] = treasures.flatMap((treasure, i) => {
  const ground = grounds[i]
  if (!ground) return []
  const tickets = i < treasures.length / 2 ? 1 : 2
  const price = charms(TICKET_MINUTES) * tickets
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

/** The id of the ordinary monsters on a floor. */
export const guardId = ({ map }: Floor): string => `${map.slice(1)}01`
/** The id of a floor's boss. */
export const keeperId = ({ map }: Floor): string => `${map.slice(1)}02`
