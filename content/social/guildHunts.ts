// Where guilds fight together: a den full of strong ones, whose king comes twice a day, and the champions of the trial.
// All of them grow in steps of ten levels.

import { FAKE_ITEM } from '../../src/items/things/ItemConst'
import type { CellPair, MonsterRow } from '../../src/world/tables'
import { bossy, rich } from '../drops'
import * as ways from '../grounds/ways'
import { ITEM } from '../items/ids'
import { materialOf } from '../materials'
import { coins } from '../progression'
import { boss, monster } from '../tables/MonsterCfg'
import { trial } from '../world/events'
import { places } from '../world/places'

export const den = {
  map: 'm1891',
  name: '焚天魔窟',
  opens: 40,
  /** The least level of a guild whose members may enter. */
  guildLevel: 2,
  places: places.volcano,
  track: 'FamilyBossTrack',
  /** The hours of its king, and the activity that calls all members to him. */
  event: 'familyboss01',
  call: 'familybossmap',
  hours: ['16:30-17:30', '22:00-23:00'],
}

/** Only members of a guild may enter these. */
export const guildMaps: readonly string[] = [den.map, trial.map]

export const STEPS = 22
/** The level of its monsters. */
export const levelAt = (step: number): number => 28 + 10 * step
/** The last step that a player of that level can stand. */
export const stepFor = (level: number): number => Math.min(STEPS, Math.max(1, Math.floor(level / 10) - 3))

export interface Foe {
  id: string
  name: string
  at: CellPair
  /** As it is at a level. */
  row(level: number): MonsterRow
}
const foe = (name: string, at: CellPair, row: Foe['row']): Foe => ({ id: row(1).id, name, at, row })
const cell = ([x, y]: readonly [number, number, ...number[]] = [0, 0]): CellPair => [x, y]
const tierAt = (level: number): number => Math.ceil(level / 10)

const strong = (n: number, name: string, figure: number, way: ways.Way): Foe => {
  const at = cell(den.places.hunts[n])
  return foe(name, at, level =>
    monster(`18911${n + 1}`, name, figure, level, {
      ...ways.elite(way),
      mapId: den.map,
      quality: 2,
      nameColor: '#6fc3ff',
      modleScale: 1.3,
      mapPoints: [at],
      referPoints: [at],
      drops: rich(level),
    }),
  )
}
/** On the way to the king. */
export const strongOnes: readonly Foe[] = [
  strong(0, '赤炎力士', 601107, ways.throwsBack),
  strong(1, '焦骨巫', 601104, ways.firesAt),
  strong(3, '熔岩石魔', 601106, ways.stands),
  strong(5, '焚心鬼将', 601101, ways.burns),
]

/** The client tells by this type that it is the one for all. */
const KING = 10025
/** How many times the life of other bosses it has, since nobody comes alone. */
const TOUGH = 2.5
export const king = foe('焚天魔君', den.places.boss, level => {
  const way = ways.boss('fire', 'rain', 'charge', 'halo')(tierAt(level))
  const row = boss('189201', '焚天魔君', 602158, level, den.places.boss, { ...way, mapId: den.map })
  return {
    ...row,
    mainType: KING,
    maxHp: Math.round(row.maxHp * TOUGH),
    modleScale: 1.7,
    nameColor: '#ffb03a',
    drops: [],
  }
})

// ---- the trial ----

const { hunts, boss: throne } = places[trial.picture]
const champion = (n: number, name: string, figure: number, way: ReturnType<typeof ways.boss>): Foe => {
  const at = cell(hunts[n])
  return foe(name, at, level => {
    const row = boss(`18811${n + 1}`, name, figure, level, at, {
      ...way(tierAt(level)),
      mapId: trial.map,
    })
    return { ...row, maxHp: Math.round(row.maxHp / 2), nameColor: '#6fc3ff', drops: rich(level) }
  })
}
export const champions: readonly Foe[] = [
  champion(0, '试炼·铁壁', 602160, ways.boss('earth', 'slam', 'charge')),
  champion(1, '试炼·寒锋', 602161, ways.boss('ice', 'sweep', 'rain')),
  champion(3, '试炼·惊雷', 602162, ways.boss('thunder', 'rain', 'star')),
]
/** It comes once the others have been beaten. */
export const judge = foe('试炼之主', throne, level =>
  boss('188201', '试炼之主', 602163, level, throne, {
    ...ways.boss('blade', 'charge', 'halo', 'sweep')(tierAt(level)),
    mapId: trial.map,
  }),
)

// ---- what there is to win ----

/** The best that one can hope for, first. */
export const treasures = (level: number): string[] => [
  ...new Set(
    bossy(level)
      .slice(0, 21)
      .map(([item]) => item)
      .reverse(),
  ),
]

/** By mail for everybody who has done his part: the more, the better his guild did. */
export function thanks(level: number, place: number): [item: string, count: number][] {
  const worth = Math.max(1, 3 - place)
  return [
    [FAKE_ITEM.MONEY_BIND, coins(2 * worth, level)],
    [ITEM.insightPill, worth],
    [materialOf('so_qianghua'), 2 * worth],
  ]
}
