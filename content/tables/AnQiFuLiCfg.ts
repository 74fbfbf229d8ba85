// The offers of packs for hidden weapons (暗器福利).
import { weaponOffers } from '../activities/plans/weapons'
import { rows } from '../rows'

export default rows('AnQiFuLiCfg', { references: { anqiId: 'AnQiCfg', getPar: 'GiftCfg' } }, weaponOffers)
