/** A dungeon for a room of several players. */
export interface KuaFuFuBenRow {
  /** Its map. */
  id: string
  name: string
  desc: string
  /** Its audience, in a word. */
  grade: string
  /** 1: it can be chosen. */
  is_open: 0 | 1
  bg_name: string
  icon_name: string
  /** What a new room is called, and which attack it asks for, unless its founder says otherwise. */
  room_name: string
  att_limit: number
  /** [item, count] */
  rewards: (readonly [string, number])[]
  /** How many a room holds. */
  count: number
}

declare module '../../config/tables' {
  interface Tables {
    KuaFuFuBenCfg: KuaFuFuBenRow
    KuaFuFuBenConstCfg: { id: string; value: string | number }
  }
}
