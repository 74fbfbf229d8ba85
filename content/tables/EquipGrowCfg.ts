import { BLADE } from '../cultivation/holy'
import { beyond, columnsOf, gearSets, scaled } from '../items/sets'
import { gives, minutesFrom } from '../progression'
import { rows } from '../rows'

// What the holy blade gains by killing: one stage after the other, each due at a level.

const levels = [75, 95, 120, 145, 170, 195, 220, 245]
/** The part of the system's gains that the blade brings when all of it is done. */
const PART = 0.1
/** Kills in a minute of play; more in one that is all hunt. */
const KILLS = 7.8

const { place } = gearSets.holy
const from = (i: number): number => levels[i - 1] ?? gearSets.holy.tiers[0]?.from ?? 0
const worth = (level: number) => scaled(PART, gives('so_shoucang', level))

export default rows(
  'EquipGrowCfg',
  { key: (_row, i) => `${place}_${BLADE}_${i + 1}` },
  levels.map((level, i) => {
    const before = i ? worth(from(i)) : scaled(0, worth(level))
    const kills = minutesFrom(from(i), level) * KILLS
    return {
      weiDu: place,
      part: BLADE,
      desc: '妖兽',
      count: Math.ceil(kills / 100) * 100,
      ...columnsOf(beyond(before, worth(level))),
    }
  }),
)
