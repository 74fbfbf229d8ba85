// Columns that the core reads of tables whose rows belong to other rooms.
declare module '../world/tables' {
  interface MapRow {
    /** The attack modes that the map allows, in the order in which a key goes through them. */
    pkmodes?: number[]
  }
}

/** What can be handed in for recycling, and the kinds of that. */
export interface RecycleRow {
  id: string | number
  recyleType: string | number
}

declare module '../config/tables' {
  interface Tables {
    RecycleCfg: RecycleRow
    RecycleTypeCfg: Pick<RecycleRow, 'recyleType'>
  }
}
