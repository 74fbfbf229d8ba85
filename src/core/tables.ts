// Columns that the core reads of tables whose rows belong to other rooms.
declare module '../world/tables' {
  interface MapRow {
    /** The attack modes that the map allows, in the order in which a key goes through them. */
    pkmodes?: number[]
  }
}

export {}
