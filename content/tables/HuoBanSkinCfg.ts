import { skins } from '../partners'
import { rows } from '../rows'

export default rows(
  'HuoBanSkinCfg',
  skins.map(({ id, name, model }) => ({ id, name, bigresWeapon: model, maxLvRes: model })),
)
