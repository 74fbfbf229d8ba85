// Washing (洗练) ornaments: it changes each attribute separately, between its original value and twice as much, in ten
// levels. The result is anywhere from one level below to two above the present one, all values with the same chance.
import type { WashRow } from '../../src/character/suits/tables'
import { attributesOf, gearSets } from '../items/sets'
import { materialOf } from '../materials'

const LEVELS = 10
/**
 * The attribute for critical hits, and its original value. Its rows hold values, while those of the other attributes
 * hold factors of the original value.
 */
export const CRITICAL_RATE = { id: 'baoJiRate', base: 0.005 }

/** The slot of the book, which can't be washed. */
const BOOK_SLOT = 7

const attributes = [...attributesOf({ hp: 1, attack: 1, armour: 1 }).map(([id]) => id), CRITICAL_RATE.id]
const round = (value: number): number => Math.round(value * 1e5) / 1e5

/** The rows of all attributes of the ornaments at each level. */
export const washRows = (): WashRow[] =>
  gearSets.ornaments.pieces.flatMap((_, part) =>
    (part === BOOK_SLOT ? [] : attributes).flatMap(magic =>
      Array.from(Array(LEVELS + 1).keys(), (level): WashRow => {
        const base = magic === CRITICAL_RATE.id ? CRITICAL_RATE.base : 1
        const valueAt = (washed: number) => round(base * (1 + Math.min(LEVELS, Math.max(0, washed)) / LEVELS))
        // the price: two pieces of material, and two more for every three levels
        const pieces = 2 + Math.floor((level * 2) / 3)
        return {
          weiDu: gearSets.ornaments.container,
          part,
          magic,
          level,
          needItem: [[materialOf('so_shenmoxilian'), pieces]],
          from: valueAt(level),
          least: valueAt(level - 1),
          magicParsMaxShow: valueAt(level + 2),
          // the smallest difference between two results
          grain: round(base / 100),
        }
      }),
    ),
  )
