import { ProtoId } from '../../../protocol/ids'
import { ATT } from '../../config/ATT'
import type { Thing, Track } from '../growth/Track'

declare module '../../config/tables' {
  interface Tables {
    /** A level of the dragon's soul. */
    LongHunCfg: {
      lv: number
      /** The form that it has by then, of the icon set. */
      name: string
      icon: string
      words: string
      needLv: number
      needItem?: Thing[]
      magic: string[]
      magicPars: string[]
    }
  }
}

export const dragonSoul: Track<'LongHunCfg'> = {
  system: 'so_longhun',
  table: 'LongHunCfg',
  ask: ProtoId.C_315,
  at: ATT.net_longhun_lv,
}
