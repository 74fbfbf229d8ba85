// The healing spell (治疗术). Characters don't learn it by levelling up: each of its levels has a book of its own.
import { systems } from '../systems'

/** The buff that shows while the spell heals. */
export const HEALING_BUFF = 'ZhiLiaoShu'
/** How long the spell heals. */
export const HEALING_SECONDS = 6

const numbers = '一 二 三 四 五 六 七 八 九 十 十一 十二'.split(' ')
/** The character level from which the first book drops. Before that it is only a gift for the first recharge. */
const FIRST_BOOK_LEVEL = 90
/**
 * The character level from which the second book drops, and the levels between each further one. It drops earlier than
 * the first, for players who have that as a gift.
 */
const SECOND_BOOK_LEVEL = systems.so_fenghao.opens
const LEVELS_BETWEEN_BOOKS = 15

/**
 * The books in their order. `lv` is the level of the spell, `from` the character level from which it drops and is
 * sold.
 */
export const healingBooks = numbers.map((number, i) => ({
  lv: i + 1,
  id: `39000${i + 1}`,
  name: `《治疗术·${number}》`,
  from: i ? SECOND_BOOK_LEVEL + LEVELS_BETWEEN_BOOKS * (i - 1) : FIRST_BOOK_LEVEL,
}))
export const MAX_HEALING_LEVEL = healingBooks.length

/** The level of the spell at a character level, if the player reads each book as soon as it drops. */
export const healingLevelAt = (level: number): number =>
  level < FIRST_BOOK_LEVEL ? 0 : healingBooks.filter(({ from }) => from <= level).length

/** The books that bosses of a level drop: the first one, which some players still lack, and the two newest. */
export function healingBooksAt(level: number): string[] {
  const [first, ...others] = healingBooks.filter(({ from }) => from <= level).map(({ id }) => id)
  return first ? [...new Set([first, ...others.slice(-2)])] : []
}
