declare module '../../config/tables' {
  interface Tables {
    /** A realm over which one can have authority, with the item ids of its regalia. */
    ShenQuanListCfg: {
      type: number
      name: string
      days: number
      /** Who holds all of it, as a man and as a woman. */
      modelId: [man: number, woman: number]
      itemId: string[]
    }
  }
}

export type {}
