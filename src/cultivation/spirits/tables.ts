import type { SpiritRow } from '../../needs/vereDiManager'
import type { Thing } from '../growth/Track'

declare module '../../config/tables' {
  interface Tables {
    /** A spirit at a level, and what the next one takes. */
    QiLingLvUpCfg: SpiritRow & { id: string; lv: number; needItem?: Thing[] }
    /** A level of their heart, and the way to the next one. */
    QiLingHeartCfg: {
      lv: number
      needItem?: Thing[]
      /** What it gives, in words. */
      desc: string
      magic: string[]
      magicPars: string[]
    }
  }
}
