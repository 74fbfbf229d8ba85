// Lift cards (直升卡), which raise a system to the end of its next tier at once. They help players who began late, and are
// useless once that tier is reached.
import { forms, pieceOf } from '../cultivation/forms'
import { charms, MATERIAL_PER_HOUR, step, stepsDueBy } from '../progression'
import type { SystemId } from '../systems'

/** The usual level of active players when a card is sold. */
const LEVEL = 110
/** The usual price of a card, as a part of what the saved material is worth. */
const PART = 0.8

interface LiftKind {
  id: string
  /** The server's name for the effect of using the card. */
  use: string
  system: SystemId
  name: string
  icon: string
  /** The number of steps of the system, and of each of its tiers. */
  steps: number
  tier: number
  /** The word for a step: star, stage or level. */
  unit: '星' | '阶' | '级'
  /** The level of active players when it is sold; by default `LEVEL`. */
  level?: number
  /** Its price, as a part of what the saved material is worth; by default `PART`. */
  part?: number
}
const kinds: readonly LiftKind[] = [
  {
    id: '290951',
    use: 'M_WingZhiSheng',
    system: 'so_chibang',
    name: '翅膀',
    icon: 'feathered-wing',
    steps: 80,
    tier: 10,
    unit: '星',
  },
  {
    id: '290952',
    use: 'M_FaBaoZhiSheng',
    system: 'so_fabao',
    name: '法宝',
    icon: 'magic-lamp',
    steps: 80,
    tier: 10,
    unit: '星',
  },
  {
    id: '290953',
    use: 'M_ZuJiZhiSheng',
    system: 'so_zuji',
    name: '足迹',
    icon: 'wingfoot',
    steps: 50,
    tier: 10,
    unit: '星',
  },
  {
    id: '290954',
    use: 'M_YuanShenZhiSheng',
    system: 'so_chuansong',
    name: '元神',
    icon: 'orb-direction',
    steps: 20,
    tier: 5,
    unit: '阶',
  },
  {
    id: '290955',
    use: 'M_LongHunZhiSheng',
    system: 'so_longhun',
    name: '龙魂',
    icon: 'dragon-orb',
    steps: 30,
    tier: forms.dragonSoul.levels,
    unit: '级',
    level: 230,
    // cheaper than usual, since chests with this material are sold every week
    part: 0.4,
  },
]

/** The cards: each leads from step `from`, which a player must have reached, to step `to`. */
export const lifts = kinds.map(({ level = LEVEL, part = PART, tier, steps, unit, ...kind }) => {
  // the last tier that active players have finished
  const stage = Math.max(1, Math.floor(stepsDueBy(kind.system, level, steps) / tier))
  const to = stage * tier
  // the first step is free, so no card begins before it
  const from = Math.max(1, to - tier)
  const savedMaterial = Array.from(
    { length: to - from },
    (_, i) => step(kind.system, from + i + 1, steps).material,
  )
  const minutes = (savedMaterial.reduce((sum, count) => sum + count, 0) * 60) / MATERIAL_PER_HOUR
  // dragon souls are forms, and each tier is another one
  const isForm = unit === '级'
  const grade = { 星: `${stage}阶${tier}星`, 阶: `${to}阶`, 级: `${stage}阶` }[unit]
  return {
    ...kind,
    from,
    to,
    // for forms: the form before, the form after, and their levels
    range: isForm ? [from / tier, pieceOf(forms.dragonSoul, stage), from, to] : [from, to],
    desc: `${kind.name}已有${from}${unit}者，使用后直升至${grade}${isForm ? `，即${to}级` : ''}。`,
    // the window that asks for confirmation shows the beginning of this name
    title: `${grade}${kind.name}直升卡`,
    price: Math.ceil((charms(minutes) * part) / 10) * 10,
  }
})
