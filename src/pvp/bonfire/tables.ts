/** How the fire grows: from `heat` torches on it has this name. */
interface FlameRow {
  id: number
  name: string
  heat: number
}
/** What is said when it does. */
interface FlameWordRow {
  id: number
  word: string
}
declare module '../../config/tables' {
  interface Tables {
    FireConstCfg: FlameRow
    FireWordCfg: FlameWordRow
  }
}

export type { FlameRow, FlameWordRow }
