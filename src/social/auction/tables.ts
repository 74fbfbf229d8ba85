/** A filter of the auction's list: a name, and the values of `classify` that belong to it. */
export interface AuctionKindRow {
  id: number
  name: string
  classify: readonly number[]
}

declare module '../../config/tables' {
  interface Tables {
    AuctionRoleCfg: AuctionKindRow
  }
}
