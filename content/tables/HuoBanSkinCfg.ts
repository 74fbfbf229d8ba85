// The skins of the partner (伙伴幻化).
import type { Row } from '../../src/config/tables'
import { petFeed, petSale } from '../activities/plans/pets'
import { skins } from '../character/partners'
import { rows } from '../rows'

export default rows(
  'HuoBanSkinCfg',
  skins.map(
    ({ id, name, model, grown }): Row<'HuoBanSkinCfg'> => ({
      id,
      name,
      bigresWeapon: model,
      maxLvRes: grown,
      zanzhuidid: petSale(id),
      jinhuaid: petFeed(id),
      // the window shows a skin with one star before the player has it, and with all five after that
      pifulv: `${id}_1`,
      pifuMaxlv: `${id}_5`,
    }),
  ),
)
