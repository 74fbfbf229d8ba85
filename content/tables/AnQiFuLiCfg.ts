import { weaponOffers } from '../activities/plans/weapons'
import { rows } from '../rows'

export default rows('AnQiFuLiCfg', { references: { anqiId: 'AnQiCfg', getPar: 'GiftCfg' } }, weaponOffers)
