/** A stage of the bonfire, which begins with `heat` torches. */
interface FlameRow {
  id: number
  name: string
  heat: number
}
/** The text that announces a stage. */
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
