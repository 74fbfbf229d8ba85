import { ItemConst } from '../../items/things/ItemConst'

/** The slots where spirits of each kind are worn. */
export const groups: readonly (readonly number[])[] = [[0, 1, 2], [3, 4, 5], [6, 7, 8], [9, 10, 11], [12]]
export const groupOf = (slot: number): readonly number[] => groups.find(group => group.includes(slot)) ?? []
/** The lower it is, the sooner another one takes its place: the finest stay, and of those the grown ones. */
export const rankOf = (quality = 0, level = 0): number => quality * 100 + (level || 1)
/** What spirits are recycled into, and raised with. */
export const DUST = '510400'
/** A young one of the last kind, which its elders take in to grow on. */
export const YOUNG = ItemConst.YOUNG_SPIRIT
