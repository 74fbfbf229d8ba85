declare module '../../config/tables' {
  /** A slot of worn gear, by its container and slot. How often a piece there can be insured is its `max`. */
  interface InsuranceRow {
    place: number
    /** The least `itemLv` of the piece that is worn there. */
    needLevel: number
    /** Of one time, in unbound talismans. */
    needPrice: number
  }
}

export {}
