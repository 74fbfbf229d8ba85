/** How the fire grows: from so many torches on it is called that. */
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
