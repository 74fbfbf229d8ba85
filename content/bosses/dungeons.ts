// The dungeons (跨服副本) for parties of four, who gather in a room and may be from several servers. The monsters there
// have the level of the party.

import type { CellPair, Drop } from '../../src/world/tables'
import * as ways from '../grounds/ways'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { character } from '../progression'
import { type Picture, type Places, places } from '../world/places'

/** The activity in which players gather for dungeons. */
export const gathering = { id: 'kuafufuben', name: '跨服副本', opens: 53, hours: ['11:00-23:00'] }
/** Places in a room. */
export const ROOM_SIZE = 4
/** Victories a day that bring prizes. After these a player can still help others. */
export const PRIZES_A_DAY = 3

interface Kind {
  name: string
  figure: number
}
/** Several guards of a stage, and how they fight. */
type Guards = Kind & { way: ways.Way; count: number }
/** The boss of a stage. `life` multiplies the life of a usual boss. */
type Lord = Kind & { way: ReturnType<typeof ways.boss>; life: number }

/** The enemies of a stage: all must fall before the next ones come. */
export type Stage = (Guards | Lord) & { id: string; place: CellPair }

export interface Dungeon {
  map: string
  name: string
  desc: string
  /** The level from which on players may enter. */
  from: number
  places: Places
  /** Its picture in lists. */
  banner: string
  stages: readonly Stage[]
  prizes: readonly Drop[]
  /** The least attack for joining a room, unless its founder sets another. */
  attack: number
}

interface Plan extends Pick<Dungeon, 'name' | 'desc' | 'from' | 'banner' | 'prizes'> {
  picture: Picture
  /** In the order in which the party meets them. */
  stages: readonly (Guards | Lord)[]
}
const plans: readonly Plan[] = [
  {
    name: '幽陵古墓',
    desc: '鬼王守陵',
    from: gathering.opens,
    picture: 'tomb',
    banner: 'tumo',
    stages: [
      { name: '守陵枯骨', figure: 601104, way: ways.reaches, count: 6 },
      { name: '陵前石将', figure: 602150, way: ways.boss('earth', 'slam', 'charge'), life: 0.8 },
      { name: '幽陵鬼王', figure: 602151, way: ways.boss('ghost', 'star', 'halo'), life: 1.2 },
    ],
    prizes: [
      [ITEM.purse, 100, 3],
      [ITEM.insightPill, 100, 2],
      [materialOf('so_qianghua'), 60, 4],
      [materialOf('so_baoshi'), 50, 3],
      [ITEM.revivalPearl, 25, 1],
    ],
  },
  {
    name: '熔火深渊',
    desc: '烈焰焚心',
    from: 75,
    picture: 'volcano',
    banner: 'mojun',
    stages: [
      { name: '焦岩石魔', figure: 601129, way: ways.burns, count: 7 },
      { name: '焚骨判官', figure: 602153, way: ways.boss('fire', 'rain', 'sweep'), life: 1 },
      { name: '熔渊魔主', figure: 602152, way: ways.boss('fire', 'charge', 'halo', 'rain'), life: 1.5 },
    ],
    prizes: [
      [ITEM.purse, 100, 4],
      [ITEM.insightPill, 100, 3],
      [materialOf('so_fabao'), 60, 4],
      [materialOf('so_chibang'), 50, 4],
      [ITEM.revivalPearl, 35, 1],
    ],
  },
  {
    name: '玄冰绝域',
    desc: '冰凰沉眠',
    from: 100,
    picture: 'snow',
    banner: 'xuanbing',
    stages: [
      { name: '冰原恶狼', figure: 601122, way: ways.hunts, count: 8 },
      { name: '霜甲巨灵', figure: 602223, way: ways.boss('ice', 'slam', 'sweep'), life: 1.2 },
      { name: '玄冰凰后', figure: 602154, way: ways.boss('ice', 'star', 'rain', 'halo'), life: 1.8 },
    ],
    prizes: [
      [ITEM.purse, 100, 6],
      [ITEM.insightPill, 100, 4],
      [materialOf('so_baoshi'), 60, 6],
      [materialOf('so_fabao'), 50, 6],
      [ITEM.revivalPearl, 40, 2],
    ],
  },
]

/** Half the attack of a well-kept player of that level, in steps of ten. */
const neededAttack = (level: number): number => Math.round(character(level).attack / 20) * 10

export const dungeons: readonly Dungeon[] = plans.map(({ picture, stages, ...plan }, i) => {
  const map = `m${33001 + i}`
  const land = places[picture]
  return {
    ...plan,
    map,
    places: land,
    attack: neededAttack(plan.from),
    stages: stages.map((stage, n) => {
      const [x, y] = land.hunts[n] ?? land.boss
      return { ...stage, id: `${map.slice(1)}0${n + 1}`, place: [x, y] as const }
    }),
  }
})
