// The ten slots of the gear of gods and demons, which are raised in five ways; four of them by levels. The rows of all
// four say the same in other columns.
import { gives } from '../progression'
import { systems } from '../systems'
import { giftsOf, priceOf, type SlotSystemId, slotsOf, topOf } from './slots'

export const GODS = 24

interface SlotLevel {
  part: number
  id: number
  magic: string[]
  magicPars: string[]
  /** What the way to the next level takes; nothing at the top. */
  next?: { coins: number; pieces: number }
}
export const levelsOf = (system: SlotSystemId): SlotLevel[] =>
  slotsOf(system).flatMap(part =>
    Array.from({ length: topOf(system) + 1 }, (_, id): SlotLevel => {
      const [magic, magicPars] = giftsOf(system, part, id)
      return { part, id, magic, magicPars, ...(id < topOf(system) && { next: priceOf(system, id + 1) }) }
    }),
  )

// ---- what all ten slots give together ----

const STEP = 5
/** A little more life for all slots at every fifth level, and a better eye. */
export function togetherOf(system: SlotSystemId, eye: 'mingZhongValue' | 'shanBiValue' | 'baoJiRate') {
  const name = { mingZhongValue: '命中', shanBiValue: '闪避', baoJiRate: '暴击率' }[eye]
  return Array.from({ length: topOf(system) / STEP }, (_, i) => {
    const lv = (i + 1) * STEP
    const level = systems[system].opens + i * 10
    const hp = Math.max(100, Math.round(gives(system, level).hp / 10))
    const sight = eye === 'baoJiRate' ? (i + 1) / 200 : (i + 1) * 2
    const told = eye === 'baoJiRate' ? `${sight * 100}%` : String(sight)
    return {
      weiDu: GODS,
      lv,
      tips: `生命：+${hp}<br/>${name}：+${told}`,
      magic: ['hpValue', eye],
      magicPars: [hp, sight],
    }
  })
}
