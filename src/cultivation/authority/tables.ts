declare module '../../config/tables' {
  interface Tables {
    /** A realm over which one can have authority, with the item ids of its regalia. */
    ShenQuanListCfg: { type: number; name: string; days: number; icon: string; itemId: string[] }
  }
}

export type {}
