declare module '../../../config/tables' {
  interface Tables {
    /** What the trial has, by the level of the server. */
    BosstestCfg: { id: string; reward: string[] }
  }
}
declare module '../../../world/tables' {
  interface ActiveRow {
    /** Its hours, as its own page has them. */
    openTimePanel?: string
  }
}

export {}
