// The seven stars of the northern dipper: each shines up to ten stars bright, and has room for four things of its own.
import type { JOB } from '../../src/config/enums'
import type { EquipRow } from '../../src/items/tables'
import { gearSets, SINGLE, scaled, worthOf } from '../items/sets'

export const STARS = 10

/** `pieces` of its material become `energy`, up to `times` a day. */
export const EXCHANGE = { pieces: 5, energy: 50, times: 20 }
/** What one piece of the material is worth in energy. */
export const WORTH = EXCHANGE.energy / EXCHANGE.pieces

/** Keeps a piece from becoming worse when it is cast anew. */
export const GUARD = '261212'

/** What it costs to see what lies in the dust, in minutes of hunting. */
export const SEEING = 2

// ---- what the pieces have of their own ----

const { stars } = gearSets
/** How many attributes a piece has. */
export const ROLLS = 2

/** Two different ones of four, each between half and one and a half of its worth. */
export function rollStar(
  { itemLv }: Pick<EquipRow, 'itemLv'>,
  job: JOB,
  random: () => number,
): [id: string, value: string][] {
  const whole = worthOf(stars, itemLv)
  const share = (SINGLE * stars.rolled) / stars.pieces.length
  const { hp, attack, armour } = scaled((share * 4) / ROLLS, whole)
  const open: [id: string, worth: number][] = [
    ['hpValue', hp],
    [['pAttackValue', 'mAttackValue', 'dAttackValue'][job] ?? '', attack],
    ['pDefenseValue', armour],
    ['mDefenseValue', armour],
  ]
  return Array.from({ length: ROLLS }, () => {
    const [[id, worth] = ['', 0]] = open.splice(Math.floor(random() * open.length), 1)
    return [id, String(Math.max(1, Math.round(worth * (0.5 + random()))))]
  })
}
