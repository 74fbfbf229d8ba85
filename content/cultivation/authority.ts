// Divine authority (神权) over the realms of heaven, earth and men: ten regalia for each, and the bonuses of a set.
import { PLACES } from '../../src/cultivation/authority/track'
import authority from '../tracks/authority'
import { levelsInTurn } from './turns'

/** The levels of each regalia. */
const LEVELS = 10

interface Realm {
  name: string
  /** The day of the server on which the realm opens. */
  days: number
  /** The models of the shape that a complete set unlocks, for each gender. */
  robe: readonly [man: number, woman: number]
  /** The skill of a complete set: its name and its picture in the icon set. */
  skill: string
  icon: string
  /** The attribute that the set raises, and by how much for each level. */
  magic: string
  gain: number
  desc(gain: number): string
}
const percent = (part: number): string => `${Math.round(part * 1000) / 10}%`
export const realms: readonly Realm[] = [
  {
    name: '天道',
    days: 1,
    robe: [2808, 2908],
    skill: '天罚',
    icon: 'lightning-storm',
    magic: 'baoJiRate',
    gain: 0.002,
    desc: gain => `暴击率提高${percent(gain)}`,
  },
  {
    name: '地道',
    days: 15,
    robe: [2809, 2909],
    skill: '地载',
    icon: 'mountains',
    magic: 'shanBiValue',
    gain: 1,
    desc: gain => `闪避提高${gain}`,
  },
  {
    name: '人道',
    days: 30,
    robe: [2810, 2910],
    skill: '人和',
    icon: 'three-friends',
    magic: 'mingZhongValue',
    gain: 1,
    desc: gain => `命中提高${gain}`,
  },
]

const regalia = [
  ['权剑', 'relic-blade'],
  ['权袍', 'robe'],
  ['权冠', 'imperial-crown'],
  ['权链', 'gem-pendant'],
  ['左镯', 'bracer'],
  ['右镯', 'bracers'],
  ['左戒', 'power-ring'],
  ['右戒', 'diamond-ring'],
  ['权带', 'belt-buckles'],
  ['权靴', 'boots'],
] as const

/** The regalia of all realms, which are also pieces of gear. */
export const pieces = realms.flatMap((realm, r) =>
  regalia.map(([name, icon], slot) => ({
    id: `QL${r + 1}${slot}`,
    type: r + 1,
    /** The place of the regalia, numbered from 0 across all realms. */
    place: r * PLACES + slot,
    name: `${realm.name}${name}`,
    icon,
  })),
)

/**
 * The share of a regalia in the steps of the track: ten regalia share those of a realm, and the realms follow each
 * other.
 */
const branchOf = (type: number, place: number) => ({
  levels: LEVELS,
  count: PLACES,
  place: place % PLACES,
  after: (type - 1) * PLACES * LEVELS,
})

export const levelRows = pieces.flatMap(({ id, type, place }) =>
  levelsInTurn(authority, branchOf(type, place)).map(({ level, gives, due, price }) => ({
    type,
    place,
    level,
    equipID: id,
    needLv: due,
    ...gives,
    // the first level costs the regalia itself, which bosses drop
    ...(price && { items: level ? price : [[id, 1] as [string, number]] }),
  })),
)

/** The bonuses for five and for ten regalia of a realm, by their lowest level. Five give half as much as ten. */
export const suits = realms.flatMap(({ skill, icon, magic, gain, desc }, r) =>
  [5, 10].flatMap(count =>
    Array.from({ length: LEVELS }, (_, i) => {
      const all = gain * (i + 1) * (count / PLACES)
      return {
        type: r + 1,
        level: i + 1,
        count,
        fakeSkill: `authority${r + 1}_${i + 1}_${count}`,
        name: `${skill}·${i + 1}阶`,
        icon,
        desc: desc(all),
        magic: [magic],
        magicPars: [String(all)],
      }
    }),
  ),
)
