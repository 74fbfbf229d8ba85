// The value of a washed attribute (洗炼), for client and server.
import type { EquipRow } from '../../items/tables'

/** The columns `mainAttr_0` to `mainAttr_9`. */
const COLUMNS = 10
/** The attributes of a piece before any washing, in the order of the table. */
export const attributesOf = (piece: EquipRow): [id: string, value: string][] =>
  Array.from({ length: COLUMNS }, (_, i) => i).flatMap(i => {
    const id = piece[`mainAttr_${i}`]
    return id ? [[id, String(piece[`mainAttr_${i}Pars`] ?? 0)] as [string, string]] : []
  })

/** Washing sets the value of rates, but multiplies all other attributes. */
export const isRate = (magic: string): boolean =>
  magic.includes('Rate') || magic === 'damageSkill' || magic === 'jianShangSkill'

/** The value after washing. Both ends of a range are multiplied and rounded. */
export const washedValue = (magic: string, base: string, rate: number): string =>
  isRate(magic)
    ? String(rate)
    : base.replace(/\d+(\.\d+)?/g, number => String(Math.round(Number(number) * rate)))
