// The stages of the holy blade (屠龙刀), which grows with the monsters that its owner kills.
import { BLADE } from '../cultivation/holy'
import { columnsOf, gearSets, increaseFrom, scaled } from '../items/sets'
import { minutesFrom, noStrength, strengthFrom } from '../progression'
import { rows } from '../rows'

/** The player's level at which each stage is due. */
const levels = [75, 95, 120, 145, 170, 195, 220, 245]
/** The blade's share of what the collection (收藏) gives in all. */
const PART = 0.1
/** Kills in an average minute of play. A minute of nothing but hunting has more. */
const KILLS_A_MINUTE = 7.8

const { container } = gearSets.holy
/** The player's level at which a stage begins. */
const from = (i: number): number => levels[i - 1] ?? gearSets.holy.tiers[0]?.from ?? 0
/** What the blade gives a player of a level. */
const worth = (level: number) => scaled(PART, strengthFrom('so_shoucang', level))

export default rows(
  'EquipGrowCfg',
  { key: (_row, i) => `${container}_${BLADE}_${i + 1}` },
  levels.map((level, i) => {
    const before = i ? worth(from(i)) : noStrength
    const kills = minutesFrom(from(i), level) * KILLS_A_MINUTE
    return {
      weiDu: container,
      part: BLADE,
      desc: '妖兽',
      count: Math.ceil(kills / 100) * 100,
      ...columnsOf(increaseFrom(before, worth(level))),
    }
  }),
)
