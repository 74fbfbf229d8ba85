declare module '../../config/tables' {
  interface Tables {
    /** What gods and demons bring, for the pages that announce it. */
    VereDiYuGaoCfg: {
      /** The page: 0 is the first, 2 that of gear, 3 what one can do. */
      tab: number
      name: string
      item: string[]
      /** The enemy to come, as a model. */
      modeId?: number
      /** The level from which on it is open, and what it is about. */
      level?: number
      desc?: string
    }
  }
}

export type {}
