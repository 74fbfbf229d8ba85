// What items ask of the rooms above. Each slot bears the name of the class that fills it, each call the name of its
// operation.
import type { SkillRow } from '../combat/tables'
import { need } from '../engine/needs'
import type { Verdict } from './betterEquip'
import type { Item, ShownItem } from './stock'

type Id = string | number

// ---- combat ----

export const cdManager = need('combat', { setCd: (_key: Id, _ms: number): void => {} })
export const buffManager = need('combat', {
  /** By how much the player's pill multiplies experience; 0 without one. */
  getJingyandanBeishu: (): number => 0,
})
export interface OwnSkill {
  readonly lv: number
  readonly exp: number
  readonly model: SkillRow
}
export const skillManager = need('combat', {
  /** Nothing for a skill that the player hasn't learned. */
  getSkill: (_id: Id): OwnSkill | undefined => undefined,
  getSkillCfgByJob: (_job: number, _index: Id): SkillRow | undefined => undefined,
})
/** They see whether the map allows it, then use the item; as long as nobody does, the server sees to that. */
export const aiManager = need('combat', {
  transferByRandom: (use: () => void): void => use(),
  transfer2Home: (use: () => void): void => use(),
})

// ---- cultivation ----

export const lieMingManager = need('cultivation', {
  lieMingCompareSelfEquip: (_piece: Item | string): Verdict => false,
  // what the menus of its bags do
  pickup: (_piece: Item): void => {},
  engulfEquip: (_piece: Item, _container: number): void => {},
  minggeEngulfEquip: (_piece: Item, _container: number): void => {},
  lockEquip: (_piece: Item): void => {},
  unlockEquip: (_piece: Item): void => {},
})
export const vereDiManager = need('cultivation', {
  /** The row of a spirit's level. */
  getQLCfgByItem: (_piece: ShownItem): { readonly iconRight?: string } | undefined => undefined,
})

// ---- forging ----

export const hbManager = need('forging', {
  /** Some of the pieces, by their ids, can be handed in for red packets. */
  isHBEquip: (_pieces: ReadonlyMap<string, Item>): boolean => false,
})

// ---- hud ----

export const sysOpenManager = need('hud', { isOpenById: (_system: string): boolean => false })
export const redPointManager = need('hud', {
  /** Looks anew whether something in the bag deserves a dot. */
  checkBag: (): void => {},
})
