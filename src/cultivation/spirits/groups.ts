// The kinds of spirits (器灵), and the items that raise them.
import { ItemConst } from '../../items/things/ItemConst'

/** The slots of each kind of spirit. */
export const groups: readonly (readonly number[])[] = [[0, 1, 2], [3, 4, 5], [6, 7, 8], [9, 10, 11], [12]]
/** The slots for spirits of the same kind as those in a slot. */
export const groupOf = (slot: number): readonly number[] => groups.find(group => group.includes(slot)) ?? []
/** The rank of a worn spirit: first its quality counts, then its level. A new spirit replaces the lowest. */
export const rankOf = (quality = 0, level = 0): number => quality * 100 + (level || 1)
/** The item id of the dust that recycled spirits become. It raises the others. */
export const DUST = '510400'
/** The item id of a young spirit of the last kind, which full-grown ones need for further levels. */
export const YOUNG = ItemConst.YOUNG_SPIRIT
/** The item whose picture shows the heart at a level. Its id is that of the dust, followed by the level. */
export const heartItem = (level: number): string => `${DUST}${level || 1}`
