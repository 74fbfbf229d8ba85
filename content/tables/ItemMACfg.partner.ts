// The attribute of the partner's damage (伙伴伤害).
import { rows } from '../rows'

export default rows('ItemMACfg', [{ id: 'partnerHurtRate', name: '伙伴伤害', isPercent: 1 }])
