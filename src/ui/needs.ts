import type { Frame } from '../engine/frames'
import { need } from '../engine/needs'
import type { Sheet } from '../engine/Skin'

export const platform = need('platform', {
  /** The client runs in the shell of a phone. */
  isNative: (): boolean => false,
  isAndroidNative: (): boolean => false,
  /** On one edition the shell's two landscape directions mean the opposite. */
  isRotationSwapped: (): boolean => false,
})

export const tasks = need('tasks', {
  /** The id of the current main task. */
  mainTaskId: (): string => '',
  stopAutoTask: (): void => {},
})

/** One effect, ready to be drawn: every frame for as long as `frameTime` says, in milliseconds. */
export interface EffectFrames {
  sheet: Sheet
  frames: readonly Frame[]
  frameTime: number
  /** It adds its light to what lies behind. */
  glow: boolean
  /** Gives the sheet back. */
  release(): void
}

export const mapManager = need('world', {
  /** The player fights in an arena between servers. */
  isKuaFuMap: (): boolean => false,
})

export const effects = need('world', {
  /** Nothing for an effect that nobody has drawn. */
  load: (_effectId: number): Promise<EffectFrames | null> => Promise.resolve(null),
})

/** What a cell may hold: the record of an item. */
export interface ItemRecord {
  id: string | number
  realId?: string
  currentIndexX?: number
  currentIndexY?: number
}

export const items = need('items', {
  isEquipment: (_id: string | number): boolean => false,
  /** The row of an item or equipment. */
  getCfgById: (_id: string | number): ItemRow | null => null,
  putOnEquip: (_item: ItemRecord): void => {},
  takeOffEquip: (_item: ItemRecord): void => {},
  movePosition: (_item: ItemRecord, _container: number, _slot: number): void => {},
  /** Asks the player, then throws the item away. */
  dropDelete: (_place: { posX: number; posY: number; itemId: string | number }): void => {},
  /** Items worn there show no mark that they are bound. */
  isWornContainer: (_container: number): boolean => false,
})
export interface ItemRow {
  iconId?: string | number
  discard?: number | boolean
  useCD?: string | number
  useCDPars?: number
}

export const cooldowns = need('combat', {
  isEnd: (_key: string | number): boolean => true,
  getLeftTime: (_key: string | number): number => 0,
})
