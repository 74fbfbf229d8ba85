// The skins of the partner (伙伴幻化).
import { petFeed, petSale } from '../activities/plans/pets'
import { skins } from '../character/partners'
import { rows } from '../rows'

export default rows(
  'HuoBanSkinCfg',
  skins.map(({ id, name, model, grown }) => ({
    id,
    name,
    bigresWeapon: model,
    maxLvRes: grown,
    zanzhuidid: petSale(id),
    jinhuaid: petFeed(id),
    pifulv: `${id}_1`,
    pifuMaxlv: `${id}_5`,
  })),
)
