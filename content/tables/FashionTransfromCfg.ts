// The shapes of the realms' rulers (法身), which players get for the full regalia of a realm (神权).
import { shapeWorth } from '../character/wardrobe'
import { realms } from '../cultivation/authority'
import { materialOf } from '../materials'
import { rows } from '../rows'

/** The price in pieces of the regalia's material: what a player finds in an evening. */
const PRICE = 60

// the values of `gender`
const WOMAN = 0
const MAN = 1

export default rows(
  'FashionTransfromCfg',
  { references: { needItem: 'ItemCfg' } },
  realms.flatMap(({ name, robe: [man, woman] }, i) =>
    [
      { res: man, gender: MAN },
      { res: woman, gender: WOMAN },
    ].map(({ res, gender }, n) => ({
      id: String(i * 2 + n + 1),
      name: `${name}法身`,
      res,
      gender,
      realm: i + 1,
      way: `集齐${name}的十件权器`,
      needItem: [[materialOf('so_shenquan'), PRICE]] as [string, number][],
      ...shapeWorth(),
    })),
  ),
)
