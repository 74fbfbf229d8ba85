// What washing makes of an attribute, for both sides.
import type { EquipRow } from '../../items/tables'

const MOST = 10
/** The attributes that a piece has by itself, in their order. */
export const attributesOf = (piece: EquipRow): [id: string, value: string][] =>
  Array.from({ length: MOST }, (_, i) => i).flatMap(i => {
    const id = piece[`mainAttr_${i}`]
    return id ? [[id, String(piece[`mainAttr_${i}Pars`] ?? 0)] as [string, string]] : []
  })

/** Rates are washed themselves; of all else a wash makes a multiple. */
export const isRate = (magic: string): boolean =>
  magic.includes('Rate') || magic === 'damageSkill' || magic === 'jianShangSkill'

/** Both ends of a range, each rounded by itself. */
export const washedValue = (magic: string, own: string, rate: number): string =>
  isRate(magic)
    ? String(rate)
    : own.replace(/\d+(\.\d+)?/g, number => String(Math.round(Number(number) * rate)))
