declare module '../../../config/tables' {
  interface Tables {
    /** The rewards of the guild trial, by the level of the server. */
    BosstestCfg: { id: string; reward: string[] }
  }
}
declare module '../../../world/tables' {
  interface ActiveRow {
    /** The text with the activity's hours on its own page. */
    openTimePanel?: string
  }
}

export {}
