/** A dungeon for a party that gathers in a room. */
export interface KuaFuFuBenRow {
  /** The id of its map. */
  id: string
  name: string
  desc: string
  /** The level from which on players may enter, as text. */
  grade: string
  /** 1 if players can choose it; 0 for one that is only announced. */
  is_open: 0 | 1
  bg_name: string
  icon_name: string
  /** The name of a new room, unless its founder enters another one. */
  room_name: string
  /** The least attack that a new room asks for, unless its founder enters another one. */
  att_limit: number
  /** [item, count] */
  rewards: (readonly [string, number])[]
  /** Places in a room. */
  count: number
}

declare module '../../config/tables' {
  interface Tables {
    KuaFuFuBenCfg: KuaFuFuBenRow
    KuaFuFuBenConstCfg: { id: string; value: string | number }
  }
}
