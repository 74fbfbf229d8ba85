// The bonus for wearing all four pieces of a constellation (星宿套装). The piece of the lowest tier decides.
import {
  CONSTELLATIONS,
  columnsOf,
  gearSets,
  pieceOf,
  SINGLE_PIECES,
  STARS_FOR_SLOT,
  scaled,
  strengthOfSet,
} from '../items/sets'
import { rows } from '../rows'

const { stars } = gearSets

export default rows(
  'XingXiuSuitCfg',
  { key: ({ type, lv }) => `${type}${lv}`, references: { equips: 'EquipCfg' } },
  CONSTELLATIONS.flatMap((name, i) =>
    stars.tiers.map((tier, t) => ({
      type: i + 1,
      lv: t + 1,
      suitname: `${tier.name}${name}`,
      equips: STARS_FOR_SLOT.map((_, slot) => pieceOf(stars, t + 1, i * STARS_FOR_SLOT.length + slot)),
      ...columnsOf(scaled((1 - SINGLE_PIECES) / CONSTELLATIONS.length, strengthOfSet(stars, t + 1))),
    })),
  ),
)
