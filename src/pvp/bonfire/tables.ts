/** A stage of the bonfire, which begins with `heat` torches. */
interface FireStageRow {
  id: number
  name: string
  heat: number
}
/** The text that announces a stage. */
interface FireStageWordRow {
  id: number
  word: string
}
declare module '../../config/tables' {
  interface Tables {
    FireConstCfg: FireStageRow
    FireWordCfg: FireStageWordRow
  }
}

export type { FireStageRow, FireStageWordRow }
