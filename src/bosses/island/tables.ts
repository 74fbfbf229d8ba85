/** What one can win on the island: chests, leaders, gods. */
export interface HaidaoRow {
  id: string
  name: string
  desc: string
  /** Rows of `MonsterCfg` or `CollectCfg`. */
  monsterIds: string[]
  loot: [id: string, count: number][]
}

declare module '../../config/tables' {
  interface Tables {
    HaidaoCfg: HaidaoRow
  }
}
