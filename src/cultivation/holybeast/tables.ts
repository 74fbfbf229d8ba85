declare module '../../config/tables' {
  interface Tables {
    /** A star of the holy beasts, and the points that the next one takes. */
    ShengShouUpCfg: {
      star: number
      level: number
      needcount: number
      needLv: number
      magic: string[]
      magicPars: string[]
      tips?: string
      /** What gear suits each beast by now; 0 for none yet. */
      equipLevel: number[]
    }
    /** A piece of gear of a beast, and the star from which on that is there. */
    ShengShouOpenCfg: {
      type: number
      star: number
      place: number
      name: string
      /** Its figure. */
      resId: number
      icon: string
      color: string
    }
  }
}

export type {}
