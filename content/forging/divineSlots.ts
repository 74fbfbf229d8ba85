// The ten slots of the gear of gods and demons (神魔装备), which are raised in several ways. Four of them have levels, and
// their tables have the same rows in different columns.
import { gearSets } from '../items/sets'
import { strengthFrom } from '../progression'
import { systems } from '../systems'
import { attributesOfSlot, highestLevel, priceOf, type SlotSystemId, slotsOf } from './slots'

/** The container of the gear of gods and demons. */
export const GODS = gearSets.gods.container

interface SlotLevel {
  part: number
  id: number
  magic: string[]
  magicPars: string[]
  /** The price of the next level; undefined at the highest one. */
  next?: { coins: number; pieces: number }
}
/** All levels of all slots of a system. */
export const levelsOf = (system: SlotSystemId): SlotLevel[] =>
  slotsOf(system).flatMap(part =>
    Array.from({ length: highestLevel(system) + 1 }, (_, id): SlotLevel => {
      const [magic, magicPars] = attributesOfSlot(system, part, id)
      return {
        part,
        id,
        magic,
        magicPars,
        ...(id < highestLevel(system) && { next: priceOf(system, id + 1) }),
      }
    }),
  )

// ---- bonuses for raising all ten slots ----

const STEP = 5
/** The bonus when all slots have reached every fifth level: some life, and one attribute that depends on the system. */
export function slotBonuses(system: SlotSystemId, attribute: 'mingZhongValue' | 'shanBiValue' | 'baoJiRate') {
  const name = { mingZhongValue: '命中', shanBiValue: '闪避', baoJiRate: '暴击率' }[attribute]
  return Array.from({ length: highestLevel(system) / STEP }, (_, i) => {
    const lv = (i + 1) * STEP
    // a bonus is due every ten player levels, and brings a tenth of the life that the system gives by then
    const playerLevel = systems[system].opens + i * 10
    const hp = Math.max(100, Math.round(strengthFrom(system, playerLevel).hp / 10))
    // half a percent more critical hits for each bonus, or two points of accuracy or dodge
    const value = attribute === 'baoJiRate' ? (i + 1) / 200 : (i + 1) * 2
    const valueText = attribute === 'baoJiRate' ? `${value * 100}%` : String(value)
    return {
      weiDu: GODS,
      lv,
      tips: `生命：+${hp}<br/>${name}：+${valueText}`,
      magic: ['hpValue', attribute],
      magicPars: [hp, value],
    }
  })
}
