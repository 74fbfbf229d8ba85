// The ring of speed (攻速戒指). Its level rises with the gifts for recharges (超值豪礼); new players are lent one for some
// days.
import type { GiftStep } from '../../src/activities/tables'
import { ringAt } from '../../src/items/worn/ring'

/** The name of the ring. */
export const RING = '攻速戒指'

/** The skill of the ring from level `from` on. It has a row like other skills that players only read about. */
export const swiftness = {
  id: 'jifeng',
  name: '疾风',
  icon: 'ring',
  desc: '指间生风，攻击速度提高1%。',
  magic: { attackSpeedRate: '0.01' },
  from: 4,
}

/** The ring's attributes at a level: attack speed, and from the level after its skill also life. */
export function ringRow(level: number): Pick<GiftStep, 'equipId' | 'magics' | 'magicsPars' | 'tipsskill'> {
  const life = Math.max(0, level - swiftness.from)
  return {
    equipId: ringAt(level),
    magics: ['attackSpeedRate', ...(life ? ['hpRate'] : [])],
    magicsPars: [level * 0.005, ...(life ? [life * 0.01] : [])].map(String),
    ...(level >= swiftness.from && { tipsskill: swiftness.id }),
  }
}

/** The lent ring: its level, the player's level from which on he is lent it, and for how many days. */
export const loan = { ring: 4, from: 19, days: 3 }
