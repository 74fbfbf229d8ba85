declare module '../../config/tables' {
  interface Tables {
    /** A realm over which one can have authority, with the item ids of its regalia. */
    ShenQuanListCfg: {
      type: number
      name: string
      days: number
      /** The shape of a player with the complete regalia, male and female. */
      modelId: [man: number, woman: number]
      itemId: string[]
    }
  }
}

export type {}
