// Halos (光环) and footprints (足迹): five tiers of ten stars each, with a look for every tier.
import type { AuraColumns } from '../../src/character/looks/tables'
import { materialOf } from '../materials'
import { step, toAttributes } from '../progression'

interface Kind {
  system: 'so_guanghuan' | 'so_zuji'
  /** The id of the first tier's effect. The other tiers have the next ids. */
  effect: number
  tiers: readonly string[]
}

export const halos: Kind = {
  system: 'so_guanghuan',
  effect: 47001,
  tiers: ['青玉环', '赤焰轮', '霜华阵', '紫电环', '日月同辉'],
}
/** The page of the wardrobe (`ClothespressPanel`) with the footprints. */
export const FOOTPRINTS_PAGE = 5
export const footprints: Kind = {
  system: 'so_zuji',
  effect: 48001,
  tiers: ['落樱', '踏雪', '流火', '星痕', '步步生莲'],
}

const STARS = 10

/** The rows of all stars. Row 0 is the state before the first step, which is free. */
export function ladder({ system, effect, tiers }: Kind): (AuraColumns & { level: number; res: number })[] {
  const stars = tiers.length * STARS
  return Array.from({ length: stars + 1 }, (_, star) => {
    const level = Math.ceil(star / STARS)
    const [magicids, magicpars] = star ? toAttributes(step(system, star, stars).gives) : [[], []]
    const next = star > 0 && star < stars ? step(system, star + 1, stars) : null
    return {
      level,
      star,
      name: tiers[Math.max(1, level) - 1] ?? '',
      magicids,
      magicpars,
      openSvrTime: 0,
      res: level ? effect + level - 1 : 0,
      ...(next && { needItem: [[materialOf(system), next.material]] as [string, number][] }),
    }
  })
}
