// Lucky oil (祝福油): each drop may raise the character's luck by a point, and is less likely to with each point.
import type { Drop } from '../../src/world/tables'

/** The item id of the oil. */
export const OIL = '291101'

/** The chance that a drop gives the next point, by the points that the character has. */
const chances = [1, 0.8, 0.65, 0.5, 0.4, 0.3, 0.2, 0.12, 0.06, 0.04]
/** The highest luck that a character can have. */
export const MOST_LUCK = chances.length
/** From this luck on a failure takes a point away, so the client asks first. */
export const RISKY = 8
/** The chance that a drop of oil raises this luck by a point. */
export const chanceAt = (luck: number): number => chances[luck] ?? 0

/** The luck of a usual player of a level, who uses the oil that he finds. */
export const usualLuckAt = (level: number): number => Math.min(RISKY - 1, Math.floor(level / 50))

/** The lowest level of strong monsters that drop oil. */
const FROM = 30
/** The oil that a strong monster of a level drops. */
export const oilAt = (level: number, { isBoss = false } = {}): Drop[] =>
  level < FROM ? [] : [[OIL, isBoss ? 15 : 4]]
