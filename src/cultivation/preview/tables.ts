declare module '../../config/tables' {
  interface Tables {
    /** Entries for the preview of gods and demons. */
    VereDiYuGaoCfg: {
      /** The page with the entry: 0 is the first, 2 the gear, 3 the activities. */
      tab: number
      name: string
      item: string[]
      /** The model of the boss. */
      modeId?: number
      /** The player level that opens it, and a description. */
      level?: number
      desc?: string
    }
  }
}

export type {}
