declare module '../../world/tables' {
  interface FashionTransfromRow {
    name: string
    /** Whose it is: 1 for men. */
    gender: number
    /** The realm whose ruler looks like that. */
    realm: number
    way: string
    needItem: [item: string, count: number][]
    magic?: string[]
    magicPars?: string[]
  }
}

export {}
