/** A kind of things that one can choose in the auction's list. */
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
