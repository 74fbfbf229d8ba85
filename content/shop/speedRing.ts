// The ring of speed. It grows with the ladder of gifts for all that was paid, and newcomers are lent one for some days.
import type { GiftStep } from '../../src/activities/tables'
import { ringAt } from '../../src/items/worn/ring'

export const RING = '攻速戒指'

/** From the fourth level on. Its row is like those of other skills that are only told of. */
export const swiftness = {
  id: 'jifeng',
  name: '疾风',
  icon: 'ring',
  desc: '指间生风，攻击速度提高1%。',
  magic: { attackSpeedRate: '0.01' },
  from: 4,
}

/** What it gives at a level: attack speed, and later on life. */
export function ringRow(level: number): Pick<GiftStep, 'equipId' | 'magics' | 'magicsPars' | 'tipsskill'> {
  const life = Math.max(0, level - swiftness.from)
  return {
    equipId: ringAt(level),
    magics: ['attackSpeedRate', ...(life ? ['hpRate'] : [])],
    magicsPars: [level * 0.005, ...(life ? [life * 0.01] : [])].map(String),
    ...(level >= swiftness.from && { tipsskill: swiftness.id }),
  }
}

/** The one that is lent: its level, from which level of the player's on, and for how many days. */
export const loan = { ring: 4, from: 19, days: 3 }
