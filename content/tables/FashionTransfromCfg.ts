import { shapeWorth } from '../character/wardrobe'
import { realms } from '../cultivation/authority'
import { materialOf } from '../materials'
import { rows } from '../rows'

/** An evening's find of what the regalia feed on. */
const PRICE = 60

// The full regalia of a realm give the shape of its ruler, male or female.
export default rows(
  'FashionTransfromCfg',
  { references: { needItem: 'ItemCfg' } },
  realms.flatMap(({ name, robe }, i) =>
    robe.map((res, woman) => ({
      id: String(i * 2 + woman + 1),
      name: `${name}法身`,
      res,
      gender: 1 - woman,
      realm: i + 1,
      way: `集齐${name}的十件权器`,
      needItem: [[materialOf('so_shenquan'), PRICE]] as [string, number][],
      ...shapeWorth(),
    })),
  ),
)
