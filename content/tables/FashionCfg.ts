// The clothes and weapons of the wardrobe (时装, 幻武).
import type { Row } from '../../src/config/tables'
import { fashions, starRows, WITHOUT_STARS } from '../character/wardrobe'
import { rows } from '../rows'

/** The `type` of weapons; clothes have 0. */
export const WEAPON = 1

/** The rows of each fashion's stars, which say what it gives. */
export const fashionStars = fashions.map(({ id, from, type }) =>
  starRows(id, from, type === WEAPON ? 'attack' : 'life', WITHOUT_STARS.look),
)

/** The large version of a weapon, for its tip: its id is that of the weapon after a 9. */
export const largeWeapon = (weapon: number): number => Number(`9${weapon}`)

export default rows(
  'FashionCfg',
  { references: { itemid: 'ItemCfg' } },
  fashions.map(
    ({ id, type, item, name, res: [resboy, resgirl], desc, how, from, skill }, i): Row<'FashionCfg'> => ({
      id,
      type,
      itemid: item,
      showName: name,
      resboy,
      resgirl,
      desc,
      way: how,
      from,
      scale: 1,
      sortIndex: i,
      upgradeStar: 1,
      ...(type === WEAPON && { tipszhanshi: largeWeapon(resboy) }),
      magicAttr: fashionStars[i]?.[0]?.magic ?? [],
      magicAttrPars: fashionStars[i]?.[0]?.magicPars ?? [],
      ...(skill && { skillAttr: [skill[0]], skillAttrPars: [skill[1]] }),
    }),
  ),
)
