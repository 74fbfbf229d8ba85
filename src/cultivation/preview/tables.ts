/** The pages of the preview. */
export enum PreviewPage {
  FIRST = 0,
  BOSSES = 1,
  GEAR = 2,
  ACTIVITIES = 3,
}

declare module '../../config/tables' {
  interface Tables {
    /** Entries for the preview of gods and demons. */
    VereDiYuGaoCfg: {
      /** The page with the entry. */
      tab: PreviewPage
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
