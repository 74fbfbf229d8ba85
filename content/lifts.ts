// Cards that lift what grows to the end of a tier at once: for who began late, and not for who is there already.
import { charms, dueBy, FOUND, step } from './progression'
import type { SystemId } from './systems'

interface Kind {
  id: string
  /** What using it is called. */
  use: string
  system: SystemId
  name: string
  icon: string
  /** All steps that it has, and those of a tier. */
  steps: number
  tier: number
  /** A step is a tier by itself. */
  isPlain?: true
}
const kinds: readonly Kind[] = [
  {
    id: '290951',
    use: 'M_WingZhiSheng',
    system: 'so_chibang',
    name: '翅膀',
    icon: 'feathered-wing',
    steps: 80,
    tier: 10,
  },
  {
    id: '290952',
    use: 'M_FaBaoZhiSheng',
    system: 'so_fabao',
    name: '法宝',
    icon: 'magic-lamp',
    steps: 80,
    tier: 10,
  },
  {
    id: '290953',
    use: 'M_ZuJiZhiSheng',
    system: 'so_zuji',
    name: '足迹',
    icon: 'wingfoot',
    steps: 50,
    tier: 10,
  },
  {
    id: '290954',
    use: 'M_YuanShenZhiSheng',
    system: 'so_chuansong',
    name: '元神',
    icon: 'orb-direction',
    steps: 20,
    tier: 5,
    isPlain: true,
  },
]
/** The level of those who keep up, when the cards are sold. */
const LEVEL = 110
/** Their price, as a part of what finding all that they save would cost. */
const REBATE = 0.8

export const lifts = kinds.map(({ isPlain, tier, steps, ...kind }) => {
  const to = Math.max(1, Math.floor(dueBy(kind.system, LEVEL, steps) / tier)) * tier
  const from = Math.max(1, to - tier)
  const saved = Array.from({ length: to - from }, (_, i) => step(kind.system, from + i + 1, steps).material)
  const minutes = (saved.reduce((sum, one) => sum + one, 0) * 60) / FOUND
  return {
    ...kind,
    from,
    to,
    // the lift asks whether one wants to go so far, by the beginning of its name
    title: `${isPlain ? `${to}阶` : `${to / tier}阶${tier}星`}${kind.name}直升卡`,
    price: Math.ceil((charms(minutes) * REBATE) / 10) * 10,
  }
})
