// The dragon slayer (屠龙刀) as a weapon of the wardrobe (幻武).
import { DRAGON_SLAYER } from '../character/wardrobe'
import { rows } from '../rows'
import { largeWeapon, WEAPON } from './FashionCfg'

const { id, item, name, res, how, from } = DRAGON_SLAYER

export default rows('FashionCfg', { references: { itemid: 'ItemCfg' } }, [
  {
    id,
    type: WEAPON,
    itemid: item,
    showName: name,
    resboy: res,
    resgirl: res,
    tipszhanshi: largeWeapon(res),
    desc: '宝刀屠龙，号令天下。属性与所佩圣器·屠龙刀相同。',
    way: how,
    from,
    scale: 1,
    sortIndex: 100,
    magicAttr: [],
    magicAttrPars: [],
  },
])
