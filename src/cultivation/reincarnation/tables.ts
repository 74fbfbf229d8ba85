import type { Thing } from '../growth/Track'

declare module '../../config/tables' {
  interface Tables {
    /** A star of reincarnation, and the way to the next one. */
    ZhuanShengCfg: {
      star: number
      needItem?: Thing[]
      needLv: number
      maigicAttr: string[]
      maigicAttrPars: string[]
    }
  }
}
