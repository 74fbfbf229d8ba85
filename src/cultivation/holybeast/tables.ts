declare module '../../config/tables' {
  interface Tables {
    /** A star of the holy beasts, and the taming points that the next one costs. */
    ShengShouUpCfg: {
      star: number
      level: number
      needcount: number
      needLv: number
      magic: string[]
      magicPars: string[]
      tips?: string
      /** The highest tier of gear that suits each beast; 0 if it can't wear any yet. */
      equipLevel: number[]
    }
    /** A slot for a beast's gear, and the star that the beast needs. */
    ShengShouOpenCfg: {
      type: number
      star: number
      place: number
      name: string
      /** The model of the beast. */
      resId: number
      icon: string
      color: string
    }
  }
}

export type {}
