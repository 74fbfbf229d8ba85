// How everything grows with its level. What fights feel like is decided here and in the rows that use it.
import { JOB } from '../src/config/enums'

/** What each level adds. */
const growing: Record<JOB, { hp: number; mp: number; armour: number }> = {
  [JOB.ZHANSHI]: { hp: 52, mp: 8, armour: 1.6 },
  [JOB.FASHI]: { hp: 26, mp: 22, armour: 0.7 },
  [JOB.DAOSHI]: { hp: 33, mp: 16, armour: 1 },
}

/** A character without gear. */
export function bodyOf(job: JOB, level: number) {
  const { hp, mp, armour } = growing[job]
  return {
    maxHp: Math.round(100 + level * hp),
    maxMp: Math.round(80 + level * mp),
    attack: 10 + level * 4,
    defence: Math.round(2 + level * armour),
  }
}

/** The attack of a character with the gear that one finds by then. */
const armed = (level: number): number => 12 + level * 6

/** An ordinary monster: it takes a few hits, and a few of its hits hurt. */
export const monsterOf = (level: number) => ({
  maxHp: Math.round(armed(level) * 3.6),
  attack: 7 + Math.round(level * 3.2),
  exp: 8 + level * 4,
})

/** How many monsters of one's own level it takes to leave a level: the fifth comes soon, the twentieth in an hour. */
const kills = (level: number): number =>
  level < 5 ? 2 + level * 3 : 20 + (level - 5) * 4 + Math.max(0, level - 20) ** 2

export const expToLeave = (level: number): number => kills(level) * monsterOf(level).exp
