import { columnsOf, dipper, gearSets, pieceOf, roomAt, SINGLE, scaled, worthOf } from '../items/sets'
import { rows } from '../rows'

const { stars } = gearSets

/** The four things of a constellation give something together, as much as the weakest of them allows. */
export default rows(
  'XingXiuSuitCfg',
  { key: ({ type, lv }) => `${type}${lv}`, references: { equips: 'EquipCfg' } },
  dipper.flatMap((name, i) =>
    stars.tiers.map((tier, t) => ({
      type: i + 1,
      lv: t + 1,
      suitname: `${tier.name}${name}`,
      equips: roomAt.map((_, slot) => pieceOf(stars, t + 1, i * roomAt.length + slot)),
      ...columnsOf(scaled((1 - SINGLE) / dipper.length, worthOf(stars, t + 1))),
    })),
  ),
)
