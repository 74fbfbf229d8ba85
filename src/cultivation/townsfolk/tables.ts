import type { Thing } from '../growth/Track'

declare module '../../config/tables' {
  interface Tables {
    /** A ring of the primal spirit. What it costs and asks for is the way to it. */
    YuanShenCfg: {
      lv: number
      /** Its row among the gear has what it gives. */
      equip: string
      items: Thing[]
      needLv: number
      needZsLevel: number
      openDays: number
      desc: string
    }
  }
}
