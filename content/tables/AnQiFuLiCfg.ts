import { weaponOffers } from '../activities/weapons'
import { rows } from '../rows'

export default rows('AnQiFuLiCfg', { points: { anqiId: 'AnQiCfg', getPar: 'GiftCfg' } }, weaponOffers)
