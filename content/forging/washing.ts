// How ornaments are washed: each attribute by itself, between what the ornament has by nature and twice as much. There
// are ten levels on the way. A wash ends anywhere from one level below to two above, all results alike often.
import type { WashRow } from '../../src/character/suits/tables'
import { attributesOf, gearSets } from '../items/sets'
import { materialOf } from '../materials'

const LEVELS = 10
/** What is washed is a multiple of what is there; a rate is washed itself. */
export const RARE = { id: 'baoJiRate', base: 0.005 }

/** The last slot holds what is written, and stays as it is. */
const WRITTEN = 7

const attributes = [...attributesOf({ hp: 1, attack: 1, armour: 1 }).map(([id]) => id), RARE.id]
const round = (value: number): number => Math.round(value * 1e5) / 1e5

export const washRows = (): WashRow[] =>
  gearSets.ornaments.pieces.flatMap((_, part) =>
    (part === WRITTEN ? [] : attributes).flatMap(magic =>
      Array.from({ length: LEVELS + 1 }, (_, level): WashRow => {
        const base = magic === RARE.id ? RARE.base : 1
        const at = (level: number) => round(base * (1 + Math.min(LEVELS, Math.max(0, level)) / LEVELS))
        const pieces = 2 + Math.floor((level * 2) / 3)
        return {
          weiDu: gearSets.ornaments.place,
          part,
          magic,
          level,
          needItem: [[materialOf('so_shenmoxilian'), pieces]],
          from: at(level),
          least: at(level - 1),
          magicParsMaxShow: at(level + 2),
          grain: round(base / 100),
        }
      }),
    ),
  )
