// The seven constellations (星宿), named after the northern dipper: each has up to ten stars and four pieces of gear.
import type { JOB } from '../../src/config/enums'
import type { EquipRow } from '../../src/items/tables'
import { gearSets, SINGLE_PIECES, scaled, strengthOfSet } from '../items/sets'

/** The stars of a complete constellation. */
export const STARS = 10

/** `pieces` of the material are exchanged for `energy`, up to `times` a day. */
export const EXCHANGE = { pieces: 5, energy: 50, times: 20 }
/** The energy for one piece of the material. */
export const ENERGY_PER_PIECE = EXCHANGE.energy / EXCHANGE.pieces

/** The item id of the stone that keeps a piece from losing tiers when it is recast. */
export const GUARD = '261212'

/** The price of identifying a dusty piece, in minutes of hunting. */
export const IDENTIFYING_MINUTES = 2

// ---- random attributes of the pieces ----

const { stars } = gearSets
/** How many random attributes a piece has. */
export const ROLLS = 2

/** Rolls two different attributes of four, each with 50% to 150% of its usual value. */
export function rollStar(
  { itemLv }: Pick<EquipRow, 'itemLv'>,
  job: JOB,
  random: () => number,
): [id: string, value: string][] {
  const whole = strengthOfSet(stars, itemLv)
  const share = (SINGLE_PIECES * stars.randomShare) / stars.pieces.length
  // the rolled attributes also stand for those of the four that a piece doesn't get
  const { hp, attack, armour } = scaled((share * 4) / ROLLS, whole)
  const remaining: [id: string, worth: number][] = [
    ['hpValue', hp],
    [['pAttackValue', 'mAttackValue', 'dAttackValue'][job] ?? '', attack],
    ['pDefenseValue', armour],
    ['mDefenseValue', armour],
  ]
  return Array.from({ length: ROLLS }, () => {
    const [[id, worth] = ['', 0]] = remaining.splice(Math.floor(random() * remaining.length), 1)
    return [id, String(Math.max(1, Math.round(worth * (0.5 + random()))))]
  })
}
