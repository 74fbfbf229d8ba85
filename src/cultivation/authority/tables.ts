declare module '../../config/tables' {
  interface Tables {
    /** A realm of divine authority (神权), with the item ids of its regalia. */
    ShenQuanListCfg: {
      type: number
      name: string
      /** The day of the server on which the realm opens. */
      days: number
      /** The model of a player who wears the complete regalia, for each gender. */
      modelId: [man: number, woman: number]
      itemId: string[]
    }
  }
}

export type {}
